import { readRecord } from '#framework';

interface GameRecord {
  status?: unknown;
  text?: string;
  [key: string]: unknown;
}

/**
 * Takes the record out of an answer of the game service. The service also reports its failures in
 * answers that look successful.
 */
export function gamificationResponseParser(
  response: { message?: string } | null | undefined,
  callback: (error: Error | null, record?: GameRecord) => void,
) {
  const record = readRecord<GameRecord>(response?.message) ?? {};
  if (record.status) callback(new Error(record.text));
  else callback(null, record);
}

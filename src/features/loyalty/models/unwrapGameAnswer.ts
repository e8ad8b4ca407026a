import { gamificationResponseParser } from '#shell';

interface Handlers {
  success(record: unknown): void;
  error(refusal: Error): void;
}

/** Hands on what the service for games and promotions says: it refuses in answers that look successful. */
export function unwrapGameAnswer({ success, error, ...options }: Handlers) {
  const read = (answer: { message?: string }) => {
    gamificationResponseParser(answer, (refusal, record) => {
      if (refusal) error(refusal);
      else success(record);
    });
  };
  return { ...options, success: read, error };
}

import { context, toPlainLetters } from '#framework';

interface Place {
  /** A province by its two letters. */
  district?: string;
  districtName?: string | null;
  town?: string | null;
  streetName?: string | null;
}

/** What forms and the server tell of a place, in the form that both understand. */
export function tidyPlace<Record extends Place>(record: Record) {
  return addDistrictName(straightenApostrophes(record));
}

/** Adds the two letters of a province that was typed by its name. An unknown name stands for both. */
export function addDistrict<Record extends Place>(record: Record) {
  const { districtName } = record;
  const typed = toPlainLetters(districtName ?? '');
  const known = context.collections?.districts?.find(
    ({ attributes }) => toPlainLetters(attributes.description!) === typed,
  );
  return { ...record, district: known?.attributes.code ?? districtName ?? '' };
}

/** Forms and the server may name a province by its letters alone. */
function addDistrictName<Record extends Place>(record: Record) {
  if (record?.district?.length !== 2 || record.districtName) return record;
  const code = record.district.toUpperCase();
  const districtName = context.collections?.districts?.get(code)?.get('description');
  return districtName ? { ...record, districtName } : record;
}

/** An iPhone writes "Sant’Anna", which the server refuses. */
function straightenApostrophes<Record extends Place>(record: Record) {
  const names = ['districtName', 'town', 'streetName'] as const;
  const curved = names.filter(name => record?.[name]?.includes('’'));
  if (curved.length === 0) return record;
  const straight = curved.map(name => [name, record[name]!.replaceAll('’', "'")]);
  return { ...record, ...Object.fromEntries(straight) } as Record;
}

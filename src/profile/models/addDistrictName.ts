import { context } from '../../framework';

interface Place {
  /** A province by its two letters. */
  district?: string;
  districtName?: string | null;
}

/** Forms and the server name a province by its letters alone. */
export function addDistrictName<Record extends Place>(record: Record) {
  if (record?.district?.length !== 2 || record.districtName) return record;
  const code = record.district.toUpperCase();
  const districtName = context.collections?.districts?.get(code)?.get('description');
  return districtName ? { ...record, districtName } : record;
}

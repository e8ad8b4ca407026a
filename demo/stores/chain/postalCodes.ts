import type { TownRecord } from './towns.ts';

/** The first digits of the postal codes in each province. The others are invented. */
const areas = readAreas(`
  AG92 AL15 AN60 AO11 AP63 AQ67 AR52 AT14 AV83 BA70 BG24 BI139 BL32 BN82 BO40 BR72 BS25 BT76 BZ39
  CA09 CB86 CE81 CH66 CI09 CL93 CN12 CO22 CR26 CS87 CT95 CZ88 EN94 FC47 FE44 FG71 FI50 FM639 FR03
  GE16 GO34 GR58 IM18 IS86 KR889 LC239 LE73 LI57 LO269 LT04 LU55 MB209 MC62 ME98 MI20 MN46 MO41
  MS54 MT75 NA80 NO28 NU08 OG08 OR09 OT07 PA90 PC29 PD35 PE65 PG06 PI56 PN33 PO59 PR43 PT51 PU61
  PV27 PZ85 RA48 RC89 RE42 RG97 RI02 RM00 RN479 RO45 SA84 SI53 SO23 SP19 SR96 SS07 SV17 TA74 TE64
  TN38 TO10 TP91 TR05 TS34 TV31 UD33 VA21 VB289 VC13 VE30 VI36 VR37 VS09 VT01 VV899
`);

/** Gives each town codes of its own. The larger ones come first. */
export function addPostalCodes(towns: TownRecord[]) {
  const counts = new Map<string, number>();
  return towns.map(town => {
    const area = areas.get(town.province)!;
    const place = counts.get(area) ?? 0;
    counts.set(area, place + 1);
    return { ...town, postalCodes: inventPostalCodes(area, place, town.quarters.length) };
  });
}

/** The largest town of an area comes first, and may have several. */
function inventPostalCodes(area: string, place: number, quarters: number) {
  if (place > 0) return [`${area.padEnd(3, '0')}${10 + place}`];
  const centre = area.padEnd(3, '1');
  if (quarters < 4) return [`${centre}00`];
  return Array.from({ length: quarters }, (_quarter, index) => `${centre}${21 + index}`);
}

function readAreas(text: string) {
  const entries = text.trim().split(/\s+/);
  return new Map(entries.map(entry => [entry.slice(0, 2), entry.slice(2)]));
}

/** What the shopper's clock says, "2026-03-04 18:30:00", for the trackers. */
export function writeTimestamp() {
  const now = new Date();
  const local = new Date(now.getTime() - now.getTimezoneOffset() * 60_000);
  return local.toISOString().slice(0, 19).replace('T', ' ');
}

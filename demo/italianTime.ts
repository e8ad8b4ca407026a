// The shop is in Italy, wherever its machine stands: so are the dates that it writes and reads.
// In unit tests it lives in the app's page instead, and both go by the machine's clock.
if (!process.env.VITEST) process.env.TZ = 'Europe/Rome';

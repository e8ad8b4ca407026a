// The shop is in Italy, wherever its machine stands: so are the dates that it writes and reads.
process.env.TZ = 'Europe/Rome';

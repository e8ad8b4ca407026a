/** How often a service of the phone is looked for, once in each frame: it may come some seconds late. */
const MAX_TRIES = 600;
const FRAME = 1000 / 60;

/** Gives the service when it is there, or nothing after about ten seconds. */
export async function waitForService<Service>(find: () => Service | undefined) {
  for (let tries = 0; tries < MAX_TRIES && !find(); tries++) {
    await new Promise(resolve => setTimeout(resolve, FRAME));
  }
  return find();
}

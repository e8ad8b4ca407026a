import { digestSHA256 } from './digests';

/**
 * Under which name the device keeps something for a shopper who may leave before it has ended: nobody
 * else reads there who that is.
 */
export const createOwnKey = (name: string, user = '') => `${name}:${digestSHA256(user)}`;

/** The login ended while something went on for it. The login sheet opens by itself, with the service's words, so nobody else says them. */
export class LoginEnded extends Error {}

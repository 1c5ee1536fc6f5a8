/** Thrown when the login ended during an operation. Not shown, as the login sheet opens with the service's text. */
export class LoginEnded extends Error {}

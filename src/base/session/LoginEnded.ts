/**
 * Thrown when the login has ended during an operation. Don't show it: the login sheet opens by itself, with the service's text.
 */
export class LoginEnded extends Error {}

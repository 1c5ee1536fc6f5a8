/** So long the service keeps the place of a visitor without a line, in milliseconds. */
export const patience = 21_000;

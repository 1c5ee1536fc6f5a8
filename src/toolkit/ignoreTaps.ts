/** How long a thumb is on its way to what the user has seen, in milliseconds. */
export const reactionMs = 250;

/** Ignores taps on an element for a moment, as they were meant for what stood there before. */
export function ignoreTaps(place: HTMLElement) {
  place.ariaBusy = "true";
  setTimeout(() => (place.ariaBusy = null), reactionMs);
}

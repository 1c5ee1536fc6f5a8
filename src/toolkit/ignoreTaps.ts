/** The user's reaction time, in milliseconds. A tap so soon after a change was meant for what stood there before. */
export const userReactionMs = 250;

/** Ignores taps on an element for a moment, as they were meant for what stood there before. */
export function ignoreTaps(place: HTMLElement) {
  place.ariaBusy = "true";
  setTimeout(() => (place.ariaBusy = null), userReactionMs);
}

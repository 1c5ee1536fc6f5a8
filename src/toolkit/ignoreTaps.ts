/** So long a thumb is on its way to what its owner has seen. */
export const reactionMs = 250;

/** Takes no tap for a moment: what comes now was meant for what stood here before. */
export function ignoreTaps(place: HTMLElement) {
  place.ariaBusy = "true";
  setTimeout(() => (place.ariaBusy = null), reactionMs);
}

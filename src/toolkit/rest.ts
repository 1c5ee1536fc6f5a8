/** So long a thumb is on its way to what its owner has seen. */
export const reaction = 250;

/** Takes no tap for a moment: what comes now was meant for what stood here before. */
export function rest(place: HTMLElement) {
  place.ariaBusy = "true";
  setTimeout(() => (place.ariaBusy = null), reaction);
}

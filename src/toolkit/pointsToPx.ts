/** Pixels for a length that styles give in `rem`. Grows with the text size that the user has set. */
export const pointsToPx = (points: number) =>
  (points / 16) * Number.parseFloat(getComputedStyle(document.documentElement).fontSize);

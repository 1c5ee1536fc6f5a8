/** What stands as `rem` in a style, in pixels: so many points, and more where the user wants larger letters. */
export const pointsToPx = (points: number) =>
  (points / 16) * Number.parseFloat(getComputedStyle(document.documentElement).fontSize);

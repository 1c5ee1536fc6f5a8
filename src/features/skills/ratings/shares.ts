/** The share of each count, in percent. */
export function percentagesOf(counts: readonly number[]): number[] {
  const all = counts.reduce((sum, count) => sum + count, 0);
  return counts.map((count) => (all > 0 ? (100 * count) / all : 0));
}

/** The difference of two scores, in percent of the second. */
export const percentDifference = (own: number, usual: number) =>
  (usual > 0 ? (100 * Math.abs(own - usual)) / usual : 0).toFixed(2);

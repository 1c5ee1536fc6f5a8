/** Formats the sum of a seat's gifts, which the service sends in hundredths. */
export function formatGiftSum(value: number): string {
  if (value < 100_000) return (value / 100).toFixed(1);
  return value < 1_000_000 ? `${Math.trunc(value / 100)}` : `${(value / 100_000).toFixed(1)}k`;
}

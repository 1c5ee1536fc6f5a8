/** A typed sum in whole cents; what stands after them is cut off. 0 for what is no sum. */
export function toCents(text: string): number {
  const [, coins, cents = ""] = /^(\d{0,12})(?:\.(\d*))?$/.exec(text.trim()) ?? [];
  return coins === undefined ? 0 : Number(coins) * 100 + Number(cents.slice(0, 2).padEnd(2, "0"));
}

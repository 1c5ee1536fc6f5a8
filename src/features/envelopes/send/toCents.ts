/** A typed sum in whole cents, without further decimals. 0 for an invalid text. */
export function toCents(text: string): number {
  const [, coins, cents = ""] = /^(\d{0,12})(?:\.(\d*))?$/.exec(text.trim()) ?? [];
  return coins === undefined ? 0 : Number(coins) * 100 + Number(cents.slice(0, 2).padEnd(2, "0"));
}

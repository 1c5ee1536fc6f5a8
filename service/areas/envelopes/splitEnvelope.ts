import type { seededRandom } from "../../world/seededRandom";

/**
 * Splits a sum into shares of at least one cent. With `luck` each is at most twice the fair share of what is left, so that all
 * have the same chance.
 */
export function splitEnvelope(cents: number, count: number, luck?: ReturnType<typeof seededRandom>): number[] {
  const shares: number[] = [];
  let left = cents;
  for (let people = count; people > 1; people--) {
    const fair = Math.floor(left / people);
    const max = Math.min(2 * fair, left - people + 1);
    const share = luck ? luck.int(1, max + 1) : fair;
    shares.push(share);
    left -= share;
  }
  return [...shares, left];
}

import type { Mall } from "../vipApi";

/** How far somebody has come on his level, in whole coins. Undefined on the highest. */
export function levelProgress({ start, next, given }: Pick<Mall, "start" | "next" | "given">) {
  const span = next - start;
  if (span <= 0) return undefined;
  const spent = Math.max(0, given / 100 - start);
  return { spent: Math.ceil(spent), span, missing: Math.max(0, Math.ceil(next - given / 100)), ratio: Math.min(1, spent / span) };
}

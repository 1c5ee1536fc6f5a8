import type { Mall } from "../vipApi";

/** The progress within a VIP level, in whole coins. Undefined on the highest one. */
export function levelProgress({ start, next, given }: Pick<Mall, "start" | "next" | "given">) {
  const span = next - start;
  if (span <= 0) return undefined;
  const spent = Math.max(0, given / 100 - start);
  return { spent: Math.ceil(spent), span, missing: Math.max(0, Math.ceil(next - given / 100)), ratio: Math.min(1, spent / span) };
}

const year = 365 * 86_400_000;

/** Whole years of 365 days. */
export const yearsSince = (birth: number, now: number) => Math.max(0, Math.floor((now - birth) / year));

/** The age of a person born on "1999-12-31", or 0 without a birthday. */
export function ageOf(birthday: string, now: number): number {
  const [, ...parts] = /^(\d+)-(\d+)-(\d+)/.exec(birthday) ?? [];
  const [born = 0, month = 1, day = 1] = parts.map(Number);
  return born ? yearsSince(new Date(born, month - 1, day).getTime(), now) : 0;
}

const year = 365 * 86_400_000;

/** In whole years of 365 days. */
export const yearsSince = (birth: number, now: number) => Math.max(0, Math.floor((now - birth) / year));

/** Of who was born on "1999-12-31"; 0 where no birthday is told. */
export function ageOf(birthday: string, now: number): number {
  const [, ...parts] = /^(\d+)-(\d+)-(\d+)/.exec(birthday) ?? [];
  const [born = 0, month = 1, day = 1] = parts.map(Number);
  return born ? yearsSince(new Date(born, month - 1, day).getTime(), now) : 0;
}

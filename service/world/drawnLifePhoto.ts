import type { Account } from "./accounts";

/** The path of one of the generated photos of a simulated person's life. */
export const drawnLifePhoto = ({ uid, sex }: Pick<Account, "uid" | "sex">, at: number) =>
  `life/${sex === 1 ? "m" : "f"}${uid}-${at}.webp`;

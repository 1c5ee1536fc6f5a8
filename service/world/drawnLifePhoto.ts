import type { Account } from "./accounts";

/** One of the pictures that are drawn of somebody's life. */
export const drawnLifePhoto = ({ uid, sex }: Pick<Account, "uid" | "sex">, at: number) =>
  `life/${sex === 1 ? "m" : "f"}${uid}-${at}.webp`;

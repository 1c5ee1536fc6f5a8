/** A file that holds no database any more, a phone that is full, or a file that can be neither read nor written for now. */
export type Trouble = "damaged" | "full" | "failed";

const troubles: Record<number, Trouble> = { 10: "failed", 11: "damaged", 13: "full", 26: "damaged" }; // by SQLite's result codes

/** What has happened to the file, when an error of its database means more than its own statement. */
export const troubleOf = (error: unknown): Trouble | undefined =>
  troubles[((error as { resultCode?: number } | undefined)?.resultCode ?? 0) & 255];

/**
 * What the user learns: what comes now lasts as long as this page, since the phone is full, its files fail or another page
 * has them; or a damaged file lost some of what no service has.
 */
export type StorageLoss = "full" | "failed" | "held" | "damaged";

/** The file is no valid database any more, the phone is full, or the file can be neither read nor written for now. */
export type DatabaseTrouble = "damaged" | "full" | "failed";

const troubles: Record<number, DatabaseTrouble> = { 10: "failed", 11: "damaged", 13: "full", 26: "damaged" }; // by SQLite's result codes

/** The trouble with a database file behind an error; undefined if only the statement was wrong. */
export const troubleOf = (error: unknown): DatabaseTrouble | undefined =>
  troubles[((error as { resultCode?: number } | undefined)?.resultCode ?? 0) & 255];

/**
 * What the user is told. "damaged": data that no service has is lost. All others: new data lasts only as long as this page,
 * since the phone is full, its files fail, or another page holds them.
 */
export type StorageLoss = "full" | "failed" | "held" | "damaged";

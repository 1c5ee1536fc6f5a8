/** A file that holds no database any more, or one that takes nothing in since the phone is full. */
export type Trouble = "damaged" | "full";

const troubles: Record<number, Trouble> = { 10: "full", 11: "damaged", 13: "full", 26: "damaged" }; // by SQLite's result codes

/** What has happened to the file, when an error of its database means more than its own statement. */
export const troubleOf = (error: unknown): Trouble | undefined =>
  troubles[((error as { resultCode?: number } | undefined)?.resultCode ?? 0) & 255];

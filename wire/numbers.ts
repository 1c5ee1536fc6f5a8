/** The house's own accounts: they bring notices and answer questions. */
export const isSystemUser = (uid: number) => uid < 100009998;

/** Groups and families share one row of numbers, in which families come last. */
export const firstFamily = 900_000;
export const isFamily = (group: number) => group >= firstFamily;

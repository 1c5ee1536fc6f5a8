/** Tells developers why a tap had no effect. The control is not named, because its text may be private. */
export const noteIgnoredTap = (reason: string) => console.debug(`Ignored a tap: ${reason}`);

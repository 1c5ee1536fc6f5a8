import type { Untrusted } from "./replies";

/** The messages that the service pushes over the app's websocket, by name. Each area adds its own. */
// biome-ignore lint/suspicious/noEmptyInterface: each area adds to it
export interface Pushes {}

export type PushName = keyof Pushes;
/** A pushed message, as a client receives it. */
export type Push = { [Name in PushName]: { name: Name; data: Untrusted<Pushes[Name]> | undefined } }[PushName];

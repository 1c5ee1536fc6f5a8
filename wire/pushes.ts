import type { Sent } from "./replies";

/** What the service tells unasked over the app's websocket, by name. Each area adds its lines. */
// biome-ignore lint/suspicious/noEmptyInterface: others add to it
export interface Pushes {}

export type PushName = keyof Pushes;
/** As a client gets it. */
export type Push = { [Name in PushName]: { name: Name; data: Sent<Pushes[Name]> | undefined } }[PushName];

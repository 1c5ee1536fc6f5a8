import { ask } from "../base/ask";

export const loadProfile = (type: string, uid: number, signal: AbortSignal) =>
  ask("cloud/profile/", { query: { type, uid, version: 1 }, signal });

import type { ExtraKind } from "../../../wire/cards";
import { persistentMap } from "../../world/kept";

type Extra = Record<string, unknown>;

const sendable = new Map<unknown, (extra: Extra, uid: number) => boolean>();

/** People may send texts of this kind; all others come from the service alone. `isTrue` looks at what they wrote into it. */
export const registerSendableExtra = (kind: ExtraKind, isTrue: (extra: Extra, uid: number) => boolean = () => true) =>
  void sendable.set(kind, isTrue);

/** It outlives the service: a message that waits on a phone for a line is still as it was written. */
const written = persistentMap<number, string[]>("writtenExtras");

/** The extra of a message that somebody is about to send: a call's key, a question. For kinds that must be `isIssuedExtra`. */
export function issueExtra<Written extends object>(uid: number, extra: Written): Written {
  written.set(uid, [...(written.get(uid) ?? []).slice(-20), JSON.stringify(extra)]);
  return extra;
}

export const isIssuedExtra = (extra: Extra, uid: number) => written.get(uid)?.includes(JSON.stringify(extra)) ?? false;

function read(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

export const kindIn = (text = "") => (read(text) as Extra | null | undefined)?.type;

/** Whether somebody may send a message of this type with this extra. */
export function maySend(uid: number, type: unknown, text: string): boolean {
  const extra = read(text);
  if (typeof extra !== "object" || extra === null) return true; // nobody reads anything into it
  if ("url" in extra) return false; // makes a link of any message, which opens pages inside the app
  return type !== "text" || (sendable.get((extra as Extra).type)?.(extra as Extra, uid) ?? false);
}

registerSendableExtra("emoji");

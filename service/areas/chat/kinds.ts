import type { ExtraKind } from "../../../wire/cards";
import { persistentMap } from "../../world/kept";

type Extra = Record<string, unknown>;

const sendable = new Map<unknown, (extra: Extra, uid: number) => boolean>();

/** Allows users to send texts with this kind of `extra`; only the service sends all others. `isTrue` checks its content. */
export const registerSendableExtra = (kind: ExtraKind, isTrue: (extra: Extra, uid: number) => boolean = () => true) =>
  void sendable.set(kind, isTrue);

/** The last `extra` texts issued to each user. Stored, because a message may wait on an offline phone during a restart. */
const written = persistentMap<number, string[]>("writtenExtras");

/** Records the `extra` that the user is about to send, for kinds that are checked with `isIssuedExtra`. */
export function noteIssuedExtra<Written extends object>(uid: number, extra: Written): Written {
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

export const extraTypeIn = (text = "") => (read(text) as Extra | null | undefined)?.type;

/** Whether a user may send a message of this type with this `extra`. */
export function maySend(uid: number, type: unknown, text: string): boolean {
  const extra = read(text);
  if (typeof extra !== "object" || extra === null) return true; // clients ignore it
  if ("url" in extra) return false; // a URL would turn any message into a link that opens pages inside the app
  return type !== "text" || (sendable.get((extra as Extra).type)?.(extra as Extra, uid) ?? false);
}

registerSendableExtra("emoji");

import { observable, runInAction } from "mobx";
import type { ComponentType } from "react";
import { type ExtraKind, extraKinds } from "../../../wire/cards";
import type { contentTypes } from "../../../wire/im";
import { fromJson, oneOf, toObject, toText } from "../../base/read";
import type { SafePromise } from "../../toolkit/SafePromise";
import type { MessageContent } from "./MessageContent";

/** What the code of a kind exports. */
interface Card<Data> {
  /** Anybody may have written the message. Where this gives nothing, its text stands in place of the card. */
  read(extra: Record<string, unknown>, message: MessageContent): Data | undefined;
  View: ComponentType<{ data: Data; message: MessageContent; own: boolean }>;
  /** In a bubble, in none, or from edge to edge without its sender. */
  place?: CardPlace;
}
export type CardPlace = "bubble" | "bare" | "row";

/** Whoever brings a new kind names it in `wire/cards.ts`. Those that only show what cards can do begin with "gallery.". */
type Kind =
  (typeof contentTypes)[number] | "other" | `${"text" | "info"}/${ExtraKind}` | `text/gallery.${string}` | `from/${number}`;

type Load = () => Promise<Card<unknown>>;

const kinds = new Map<string, Load | undefined>();
/** Observed, for code that a broken line kept back comes when its messages are drawn already. */
const loaded = observable.map<string, Card<unknown>>([], { deep: false });
/** Whoever asks again waits too: the bundler would give him code whose style is still on its way. */
const loading = new Map<string, Promise<unknown>>();

/**
 * A kind of message: `image` is a type, `text/gift` a text whose extra has that type,
 * and `from/100000021` all that one account of the house sends, so that nobody's text can pass for its notices.
 * `other` is any type that has no card.
 */
export function registerCard<Data>(kind: Kind, load?: () => Promise<Card<Data>>) {
  if (kinds.has(kind)) throw new Error(`Two cards for ${kind}`);
  kinds.set(kind, load as Load | undefined); // a view only ever draws what its own `read` gave
}

export const extraOf = ({ extra }: MessageContent) => toObject(fromJson(extra));
/** The app's own kind of a message, where it is of one. */
export const messageKindOf = (message: MessageContent) => oneOf(extraKinds, extraOf(message).type);

/** Those that have code, the most certain first. No type of a peer's making passes for a sender. */
function kindsOf({ senderId, type = "text" }: MessageContent, extra: Record<string, unknown>) {
  const isKnown = type === "text" || kinds.has(type);
  const written = isKnown ? [`${type}/${toText(extra.type)}`, type] : ["other"];
  return [`from/${senderId}`, ...written].filter((kind) => kinds.get(kind));
}

async function load(kind: string) {
  try {
    const card = await kinds.get(kind)?.();
    if (card) runInAction(() => loaded.set(kind, card));
  } catch (error) {
    console.warn("A card without its code", error);
  }
  loading.delete(kind);
}

function codeOf(kind: string) {
  const answer = loading.get(kind) ?? load(kind);
  loading.set(kind, answer);
  return answer;
}

/**
 * The code of these messages' cards. Await it before you list them: a card that comes late changes its row's height.
 * Tells whether that took time, in which the messages may have gone on.
 */
export function loadCards(messages: readonly MessageContent[]): SafePromise<boolean>;
export async function loadCards(messages: readonly MessageContent[]) {
  const needed = new Set(messages.flatMap((message) => kindsOf(message, extraOf(message))));
  const missing = [...needed].filter((kind) => !loaded.has(kind));
  await Promise.all(missing.map(codeOf));
  return missing.length > 0;
}

/** How to draw a message; nothing where its text stands. */
export function cardOf(message: MessageContent) {
  const extra = extraOf(message);
  for (const kind of kindsOf(message, extra)) {
    try {
      const card = loaded.get(kind);
      const data = card?.read(extra, message);
      if (card && data !== undefined) return { ...card, data };
    } catch (error) {
      console.warn("A message that its card cannot read", kind, error);
    }
  }
  return undefined;
}

import { observable, runInAction } from "mobx";
import type { ComponentType } from "react";
import { type ExtraKind, extraKinds } from "../../../wire/cards";
import { contentTypes } from "../../../wire/im";
import { fromJson, oneOf, toObject, toText } from "../../base/read";
import type { SafePromise } from "../../toolkit/SafePromise";
import type { MessageContent } from "./MessageContent";

/** The exports of a card's code. */
interface Card<Data> {
  /** Reads the card's data from a message that any user may have written. Undefined shows its text instead. */
  read(extra: Record<string, unknown>, message: MessageContent): Data | undefined;
  View: ComponentType<{ data: Data; message: MessageContent; own: boolean }>;
  /** "bubble": in a speech bubble. "bare": without one. "row": over the full width, without the sender. */
  place?: CardPlace;
}
export type CardPlace = "bubble" | "bare" | "row";

/** The kinds of messages with cards, declared in `wire/cards.ts`. Those that only demonstrate cards begin with "gallery.". */
type Kind =
  (typeof contentTypes)[number] | "other" | `${"text" | "info"}/${ExtraKind}` | `text/gallery.${string}` | `from/${number}`;

type Load = () => Promise<Card<unknown>>;

const kinds = new Map<string, Load | undefined>();
/** The loaded cards. Observable, as a slow connection may bring the code after its messages are drawn. */
const loaded = observable.map<string, Card<unknown>>([], { deep: false });
/** Running imports, which later callers share. A second import could resolve before the card's style is loaded. */
const loading = new Map<string, Promise<unknown>>();

/**
 * Registers the card for a kind of message: `image` is a type, `text/gift` a text whose extra has that type, `other` any type
 * without a card. `from/100000021` is all that an account of the service sends, so that no user's text can pass for its
 * notices.
 */
export function registerCard<Data>(kind: Kind, load?: () => Promise<Card<Data>>) {
  if (kinds.has(kind)) throw new Error(`Two cards for ${kind}`);
  kinds.set(kind, load as Load | undefined); // safe to cast, as a view only gets what its own `read` returned
}

export const extraOf = ({ extra }: MessageContent) => toObject(fromJson(extra));
/** The app's own kind of a message; undefined for other messages. */
export const messageKindOf = (message: MessageContent) => oneOf(extraKinds, extraOf(message).type);

/** The kinds of a message that have a card. First by its sender, which only the service can set; unknown types are "other". */
function kindsOf({ senderId, type = "text" }: MessageContent, extra: Record<string, unknown>) {
  const known = oneOf(contentTypes, type);
  const written = known ? [`${known}/${toText(extra.type)}`, known] : ["other"];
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
 * Loads the code of these messages' cards, to await before listing them: a late card changes its row's height. Returns whether
 * it took time, in which the messages may have changed.
 */
export function loadCards(messages: readonly MessageContent[]): SafePromise<boolean>;
export async function loadCards(messages: readonly MessageContent[]) {
  const needed = new Set(messages.flatMap((message) => kindsOf(message, extraOf(message))));
  const missing = [...needed].filter((kind) => !loaded.has(kind));
  await Promise.all(missing.map(codeOf));
  return missing.length > 0;
}

/** The card and data to draw for a message; undefined if its text is shown. */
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

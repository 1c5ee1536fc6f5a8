import { now } from "./clock";
import { persistentMap } from "./kept";
import { seededRandom } from "./seededRandom";

/** The values of slots such as `{城}`. A text is only said if all its slots have a value. */
export type SlotValues = Record<string, string | undefined>;

export interface BotLine {
  text: string;
  /** The speaker, in a dialogue. */
  role: string;
  /** The card that is sent with the text. */
  card: string;
}

export interface BotTextSection {
  name: string;
  /** Matches the messages to which the section replies. */
  words?: RegExp | undefined;
  lines: BotLine[];
}

const slots = /\{([^\d}]+)\}/g;
const hour = 3_600_000;
const evening = 8 * hour;
const luck = seededRandom("texts");

/** When each real user last heard each text. */
const heard = persistentMap<number, Map<string, number>>("heard");
/** When each text was last said to anyone. */
const said = new Map<string, number>();

/** The text without its slots, which identifies it. */
const plain = (text: string) => text.replace(slots, "");

function lineOf(source: string): BotLine {
  const [, role = "", text = "", card = ""] = /^(?:(\S) )?(.+?)(?: \+ (\S+))?$/.exec(source) ?? [];
  return { role, text: card ? `${text}{私}` : text, card }; // cards are sent only in private chats
}

/** Parses a file of texts. Sections are separated by blank rows; rows that begin with `//` are comments. */
export const parseBotTexts = (text: string): BotTextSection[] =>
  text
    .replace(/^\/\/.*\n/gm, "")
    .trim()
    .split(/\n\n+/)
    .map((part) => {
      const [head = "", ...rows] = part.split("\n");
      const [, name = "", words] = /^# (\S+)(?: (.+))?$/.exec(head) ?? [];
      return { name, words: words ? new RegExp(words, "isu") : undefined, lines: rows.map(lineOf) };
    });

export const canFillText = (text: string, facts: SlotValues) =>
  [...text.matchAll(slots)].every(([, slot = ""]) => facts[slot] !== undefined);
export const fillText = (text: string, facts: SlotValues) => text.replace(slots, (_, slot: string) => facts[slot] ?? "");

export function noteHeard(text: string, uids: readonly number[]) {
  said.set(plain(text), now());
  for (const uid of uids) heard.getOrCreateMap(uid).set(plain(text), now());
}

const heardAt = (text: string, uids: readonly number[]) =>
  uids.reduce((latest, uid) => Math.max(latest, heard.get(uid)?.get(plain(text)) ?? 0), 0);

/** Whether none of these people has heard the text within `rest`, by default an evening. */
export const isUnheard = (text: string, uids: readonly number[], rest = evening) => heardAt(text, uids) < now() - rest;

/** The item that these people heard longest ago or never. Of equal ones the one that was said longest ago. */
export function leastRecentlyHeard<Item>(
  items: readonly Item[],
  textOf: (item: Item) => string,
  uids: readonly number[],
): Item | undefined {
  const rated = items.map((item) => {
    const text = textOf(item);
    return { item, order: [heardAt(text, uids), said.get(plain(text)) ?? 0, luck.next()] as const };
  });
  const [first] = rated.sort(({ order: a }, { order: b }) => a[0] - b[0] || a[1] - b[1] || a[2] - b[2]);
  return first?.item;
}

/** Forgets what a user heard more than a month ago. */
export function forgetHeard(uid: number) {
  for (const [text, at] of heard.get(uid) ?? []) if (at < now() - 30 * 24 * hour) heard.get(uid)?.delete(text);
}

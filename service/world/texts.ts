import { now } from "./clock";
import { persistentMap } from "./kept";
import { seededRandom } from "./seededRandom";

/** What a slot such as `{城}` stands for. Whoever has no value for it does not say the line now. */
export type SlotValues = Record<string, string | undefined>;

export interface BotLine {
  text: string;
  /** Who says it, where several talk. */
  role: string;
  /** What he asks with it: the next words are read as the answer. */
  asks: string;
  /** The card that goes with it. */
  card: string;
}

export interface BotTextSection {
  name: string;
  /** What its examples ask of whoever hears them: comfort, a laugh, a name. */
  sort?: string | undefined;
  /** It answers a question of this name. */
  isAnswer: boolean;
  /** What is said when it fits. */
  words?: RegExp | undefined;
  /** What it answers, as different people would say it. */
  examples: string[];
  lines: BotLine[];
}

const slots = /\{([^\d}]+)\}/g;
const hour = 3_600_000;
const evening = 8 * hour;
const luck = seededRandom("texts");

/** When each real person heard a line. */
const heard = persistentMap<number, Map<string, number>>("heard");
/** When somebody said it to anybody. */
const said = new Map<string, number>();

/** Lines are known by what stands between their slots. */
const plain = (text: string) => text.replace(slots, "");

function lineOf(source: string): BotLine {
  const [, role = "", text = "", asks = "", card = ""] = /^(?:(\S) )?(.+?)(?: > (\S+))?(?: \+ (\S+))?$/.exec(source) ?? [];
  return { role, text: card ? `${text}{私}` : text, asks, card }; // cards go from one person to another
}

const isExamples = (row: string) => row.startsWith(": ");

/** In the words of a part a slot takes what stands there, up to the end of the phrase. */
const stops = "\\s，。,.！!？?～~吧啊呀了吗么呢没什我你";
/** Who only says yes or no names nothing. */
const bareAnswer = `(?:[是对嗯哦有没会不好行在]|没有|不是|还行)(?=[${stops}]|$)`;
const wordsOf = (source: string) =>
  new RegExp(source.replace(slots, `(?!${bareAnswer})(?<$1>[^${stops}]{1,10})(?=[${stops}]|$)`), "iu");

/** An empty line ends a part; a line that begins with // tells something to who writes them, one with a colon has examples. */
export const parseBotTexts = (text: string): BotTextSection[] =>
  text
    .replace(/^\/\/.*\n/gm, "")
    .trim()
    .split(/\n\n+/)
    .map((part) => {
      const [head = "", ...rows] = part.split("\n");
      const examples = rows.filter(isExamples).flatMap((row) => row.slice(2).split(" / "));
      const lines = rows.filter((row) => !isExamples(row)).map(lineOf);
      const [, answers, name = "", sort, words] = /^# (> )?(\S+)(?: :(\w+))?(?: (.+))?$/.exec(head) ?? [];
      return { name, sort, isAnswer: Boolean(answers), words: words ? wordsOf(words) : undefined, examples, lines };
    });

export const canFill = (text: string, facts: SlotValues) =>
  [...text.matchAll(slots)].every(([, slot = ""]) => facts[slot] !== undefined);
export const fillText = (text: string, facts: SlotValues) => text.replace(slots, (_, slot: string) => facts[slot] ?? "");

export function noteHeard(text: string, uids: readonly number[]) {
  said.set(plain(text), now());
  for (const uid of uids) heard.getOrCreateMap(uid).set(plain(text), now());
}

const heardAt = (text: string, uids: readonly number[]) =>
  uids.reduce((latest, uid) => Math.max(latest, heard.get(uid)?.get(plain(text)) ?? 0), 0);

/** None of them has heard it this evening, or for as long as it takes. */
export const isNew = (text: string, uids: readonly number[], rest = evening) => heardAt(text, uids) < now() - rest;

/** What these people heard longest ago or never; of that what nobody has said for the longest time. */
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

/** Nobody remembers what he heard a month ago. */
export function forgetHeard(uid: number) {
  for (const [text, at] of heard.get(uid) ?? []) if (at < now() - 30 * 24 * hour) heard.get(uid)?.delete(text);
}

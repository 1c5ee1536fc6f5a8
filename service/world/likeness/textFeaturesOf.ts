import words from "./words.txt?raw";

const spellings: [RegExp, string][] = [
  [/啥/g, "什么"],
  [/咋/g, "怎么"],
  [/(?<=[这那哪])儿/g, "里"],
  [/俩/g, "两个"],
  [/[呀啊哦呢嘛哈啦诶](?=$|[^\p{L}])/gu, ""],
];

function plain(line: string) {
  const text = spellings.reduce((text, [found, usual]) => text.replace(found, usual), line.toLowerCase());
  const bare = text.replace(/[^\p{L}\p{N}\p{Extended_Pictographic}]+/gu, " ").trim();
  return `^${bare}$${line.includes("？") ? "？" : ""}`;
}

/** The number of possible hashes of a feature: so many that two features hardly ever share one. */
export const featureCount = 1 << 20;
const start = 0x811c9dc5;
const mix = (feature: number, next: number) => Math.imul(feature ^ next, 0x01000193);
const numberOf = (feature: number) => (feature ^ (feature >>> 15)) & (featureCount - 1);

function addPieces(features: number[], text: string, maxLength: number) {
  for (let from = 0; from < text.length; from++) {
    let feature = start;
    for (let at = from; at < Math.min(from + maxLength, text.length); at++) {
      feature = mix(feature, text.charCodeAt(at));
      features.push(numberOf(feature));
    }
  }
}

/** Hashes of all character sequences of up to `maxLength` characters. */
export function sequenceFeaturesOf(line: string, maxLength: number): number[] {
  const features: number[] = [];
  addPieces(features, plain(line), maxLength);
  return features;
}

/** The rows of words.txt that contain each word. Words of one row mean much the same. */
const meanings = new Map<string, number[]>();
for (const [row, list] of words.trim().split("\n").entries())
  for (const word of list.split(" ").slice(1)) meanings.set(word, [...(meanings.get(word) ?? []), row]);
const maxWordLength = Math.max(...[...meanings.keys()].map((word) => word.length));

/** The meanings of the words in a text. The longest word at each place counts. */
function meaningsIn(text: string): number[] {
  const found = new Set<number>();
  for (let at = 0; at < text.length; at++) {
    let end = Math.min(at + maxWordLength, text.length);
    while (end > at && !meanings.has(text.slice(at, end))) end--;
    for (const meaning of meanings.get(text.slice(at, end)) ?? []) found.add(meaning);
    at = Math.max(at, end - 1);
  }
  return [...found].sort((a, b) => a - b);
}

/** The features of a text: its characters and pairs of them, the meanings of its words, and pairs of meanings. */
export function textFeaturesOf(line: string): number[] {
  const features: number[] = [];
  const text = plain(line);
  addPieces(features, text, 2);
  const found = meaningsIn(text);
  for (const [index, meaning] of found.entries()) {
    const feature = mix(~start, meaning);
    features.push(numberOf(feature));
    for (const other of found.slice(index + 1)) features.push(numberOf(mix(feature, other)));
  }
  return features;
}

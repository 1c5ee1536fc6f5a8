import { isQuestion } from "./isQuestion";
import words from "./texts/words.txt?raw";

/** What each word of the list means: the first words of its rows. */
const meanings = new Map<string, string[]>();
for (const row of words.trim().split("\n")) {
  const [meaning = "", ...own] = row.split(" ");
  for (const word of own) meanings.set(word, [...(meanings.get(word) ?? []), meaning]);
}
const longest = Math.max(...[...meanings.keys()].map((word) => word.length));

/** Of words that begin at the same place the longest counts. */
function meaningsIn(text: string): string[] {
  const found: string[] = [];
  for (let at = 0; at < text.length; at++) {
    let end = Math.min(at + longest, text.length);
    while (end > at && !meanings.has(text.slice(at, end))) end--;
    found.push(...(meanings.get(text.slice(at, end)) ?? []));
    at = Math.max(at, end - 1);
  }
  return found;
}

const spellings: [RegExp, string][] = [
  [/啥/g, "什么"],
  [/咋/g, "怎么"],
  [/(?<=[这那哪])儿/g, "里"],
  [/俩/g, "两个"],
  [/[呀啊哦呢嘛哈啦诶](?=$|[^\p{L}])/gu, ""],
];

/** All by which a line is known: characters, pairs of them, what its words mean, and which meanings meet. */
export function signsOf(line: string): Set<string> {
  const plain = spellings.reduce((text, [found, usual]) => text.replace(found, usual), line.toLowerCase());
  const text = `^${plain.replace(/[^\p{L}\p{N}]+/gu, " ").trim()}$`;
  const signs = new Set<string>();
  for (let at = 1; at < text.length; at++) signs.add(text.slice(at, at + 1)).add(text.slice(at - 1, at + 1));
  const form = (isQuestion(line) ? "?" : ".") + (line.includes("你") ? "你" : "");
  const found = [...new Set([form, ...meaningsIn(text)])];
  for (const [index, meaning] of found.entries()) {
    signs.add(`#${meaning}`);
    for (const other of found.slice(index + 1)) signs.add(meaning < other ? `${meaning}+${other}` : `${other}+${meaning}`);
  }
  return signs;
}

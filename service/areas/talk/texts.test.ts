/*
 * Parses the text files of talks and rooms once, on loading, and keeps them both as sections and
 * as one flat list of lines. Most checks filter these lists for offenders and expect an empty
 * array, so that a failure prints the very texts to correct. The talks are instead walked line by
 * line, comparing neighbouring speakers.
 */
import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { isGesture } from "../friends/gesturesLife";
import "../../world/simulatedPeople";
import { characterOf } from "../../world/characterOf";
import { type BotTextSection, parseBotTexts } from "../../world/texts";

const files = import.meta.glob<string>(["./texts/*.txt", "../room/texts/*.txt"], {
  query: "?raw",
  import: "default",
  eager: true,
});
const parts = Object.values(files).flatMap(parseBotTexts);
const lines = parts.flatMap((part) => part.lines);
const slotsIn = (text: string) => [...text.matchAll(/\{([^\d}]+)\}/g)].map(([, slot = ""]) => slot);

test("each card can be sent, each slot gets a value, and groups and rooms, which get no cards, have texts, too", () => {
  const who = [...accounts.all.values()].find(({ simulated }) => simulated);
  // Slots that do not come from characterOf are listed by hand, so a text with a new one fails
  // until it is added here.
  const given = [...Object.keys(who ? characterOf(who) : {}), ...["你", "你签", "房", "同房", "私", "客", "礼", "哈"]];
  expect(lines.filter(({ card }) => card && !isGesture(card))).toEqual([]);
  // A section without lines fails as well, because every is true for an empty list.
  expect(parts.filter(({ lines }) => lines.every(({ card }) => card))).toEqual([]);
  expect(lines.filter(({ text }) => !slotsIn(text).every((slot) => given.includes(slot)))).toEqual([]);
});

test("each section begins after an empty row, so that its name is never said", () => {
  expect(lines.filter(({ role }) => role === "#")).toEqual([]);
});

test("no speaker replies to himself in a talk, and no two texts are the same", () => {
  // The role is tested first because includes is true for an empty string.
  const isTalk = ({ lines }: BotTextSection) => lines[0]?.role && "主甲乙丙".includes(lines[0].role);
  const talks = parts.filter(isTalk).filter(({ lines }) => lines.some(({ role }) => "甲乙丙".includes(role)));
  // Without this, a filter that finds no talks would let the loop below pass unnoticed.
  expect(talks.length).toBeGreaterThan(300);
  for (const { name, lines } of talks) {
    for (const [index, { role }] of lines.entries()) expect(role, name).not.toBe(lines[index + 1]?.role);
  }
  const texts = lines.map(({ text }) => text);
  const known = new Set<string>();
  // The size on the left is read before add runs, so both are equal only if the text was already
  // known.
  expect(texts.filter((text) => known.size === known.add(text).size)).toEqual([]);
  // texts are identified without their slots, so each needs words of its own
  expect(texts.filter((text) => !text.replace(/\{[^}]+\}/g, ""))).toEqual([]);
});

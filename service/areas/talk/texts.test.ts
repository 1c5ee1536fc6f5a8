import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { isGesture } from "../friends/gesturesLife";
import "../../world/simulatedPeople";
import { characterOf } from "../../world/characterOf";
import { type BotTextSection, parseBotTexts } from "../../world/texts";
import reactions from "./texts/reactions.txt?raw";

const files = import.meta.glob<string>(
  ["./texts/*.txt", "./texts/said/*.txt", "../room/texts/*.txt", "!**/{reactions,words}.txt"],
  {
    query: "?raw",
    import: "default",
    eager: true,
  },
);
const parts = Object.values(files).flatMap(parseBotTexts);
const lines = parts.flatMap((part) => part.lines);
const slotsIn = (text: string) => [...text.matchAll(/\{([^\d}]+)\}|\?<([^>]+)>/g)].map(([, slot, group]) => slot ?? group);

test("each question has replies, each card can be sent, and each slot gets a value", () => {
  const who = [...accounts.all.values()].find(({ simulated }) => simulated);
  const given = [
    ...Object.keys(who ? characterOf(who) : {}),
    ...["你", "你签", "房", "同房", "私", "事", "我说", "得数", "说过", "客", "礼", "话题", "众", "厅", "唱", "开黑", "哈"],
    ...parts.flatMap(({ words }) => slotsIn(words?.source ?? "")),
  ];
  const isAnswered = (name: string) => parts.some((part) => part.isAnswer && part.name === name);
  expect(lines.filter(({ asks }) => asks && !isAnswered(asks))).toEqual([]);
  expect(lines.filter(({ card }) => card && !isGesture(card))).toEqual([]);
  expect(lines.filter(({ text }) => !slotsIn(text).every((slot) => given.includes(slot)))).toEqual([]);
});

test("only people with a pet have a name for it", () => {
  const people = [...accounts.all.values()].filter(({ simulated }) => simulated).map(characterOf);
  expect(people.filter(({ 宠, 宠名 }) => Boolean(宠) !== Boolean(宠名) || 宠名 === "")).toEqual([]);
});

test("each kind that a section or reaction names has examples", () => {
  const heard = Object.keys(import.meta.glob("./texts/heard/*.txt")).map((path) => path.replace(/^.*\/|\.txt$/g, ""));
  const named = [
    ...parts.flatMap(({ sort }) => sort ?? []),
    ...reactions
      .trim()
      .split("\n")
      .flatMap((row) => row.match(/[a-z]+/g) ?? []),
  ];
  expect(named.filter((sort) => !heard.includes(sort))).toEqual([]);
});

test("each section begins after an empty row, so that its name and examples are never said", () => {
  expect(lines.filter(({ role, text }) => role === "#" || text.includes(" / "))).toEqual([]);
});

test("no speaker replies to himself in a talk, and no two texts are the same", () => {
  const isTalk = ({ lines }: BotTextSection) => lines[0]?.role && "主甲乙丙".includes(lines[0].role);
  const talks = parts.filter(isTalk).filter(({ lines }) => lines.some(({ role }) => "甲乙丙".includes(role)));
  expect(talks.length).toBeGreaterThan(300);
  for (const { name, lines } of talks) {
    for (const [index, { role }] of lines.entries()) expect(role, name).not.toBe(lines[index + 1]?.role);
  }
  const texts = lines.map(({ text }) => text);
  const known = new Set<string>();
  expect(texts.filter((text) => known.size === known.add(text).size)).toEqual([]);
  // texts are identified without their slots, so each needs words of its own
  expect(texts.filter((text) => !text.replace(/\{[^}]+\}/g, ""))).toEqual([]);
});

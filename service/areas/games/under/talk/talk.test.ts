import { expect, test } from "vitest";
import type { UndercoverStatement } from "../state";
import { wordPairs } from "../words";
import { clueScore } from "./clueScore";
import typed from "./freelyTyped.txt?raw";
import { parseClues } from "./parseClues";
import { beliefOf, likeliestUnder } from "./suspicions";

const names = ["阿柚", "北岛", "桃桃", "熊猫不吃竹"];

test.each<[string, string[]]>([
  ["早上配油条", ["早上配油条"]],
  ["2号线人最多", ["2号线人最多"]],
  ["三号说的遥控器不对", ["3 说的遥控器不对"]],
  ["我怀疑3号，他说会飞", ["3 我怀疑，他说会飞"]],
  ["投2", ["2 投"]],
  ["桃桃是卧底吧", ["3 是卧底吧"]],
  ["“睡前来一杯”？４号，你确定？", ["4 “睡前来一杯”？，你确定？"]],
  ["我天天早上都喝，3号说的睡前不对吧", ["我天天早上都喝，", "3 我天天早上都喝，说的睡前不对吧"]],
  ["3号不是卧底", []],
  ["我相信2号，投4号", ["4 我相信2号，投"]],
  ["1号加油", []],
  ["？？", []],
])("hearClues reads %s", (line, heard) => {
  expect(parseClues(line, names).map(({ about, text }) => (about < 0 ? text : `${about + 1} ${text}`))).toEqual(heard);
});

test("clues to one word sound odd to a player with the other one, and clues to both words to nobody", () => {
  const wrong = wordPairs.flatMap(({ words: [one, other], both, own, short }) => [
    ...both.filter((line) => clueScore(line, one) || clueScore(line, other)),
    ...[...own[0], ...short[0]].filter((line) => clueScore(line, one) < 1 || clueScore(line, other) > -1),
    ...[...own[1], ...short[1]].filter((line) => clueScore(line, other) < 1 || clueScore(line, one) > -1),
  ]);
  expect(wrong).toEqual([]);
  expect(clueScore("早餐我经常来一杯", "豆浆")).toBe(0); // "睡前来一杯" would mean the other word
});

test("most freely typed clues are understood, and hardly any is misunderstood", () => {
  const clues = typed.trim().split("\n");
  const heard = clues.map((line) => clueScore(line.slice(line.indexOf(" ") + 1), line.slice(0, line.indexOf(" "))));
  expect(heard.filter((fit) => fit > 0).length).toBeGreaterThan(clues.length * 0.6);
  expect(heard.filter((fit) => fit < 0).length).toBeLessThan(3);
});

const clue = (by: number, text: string): UndercoverStatement => ({ round: 0, by, about: -1, text });
const doubt = (by: number, about: number, text: string): UndercoverStatement => ({ round: 0, by, about, text });
const clues = [clue(0, "豆子磨的"), clue(1, "配油条"), clue(2, "奶牛产的"), clue(3, "早上喝着最舒服")];
const view = (seat: number, word: string, ...heard: UndercoverStatement[]) => ({
  aid: 1,
  seat,
  word,
  hiding: 1,
  heard: [...clues, ...heard],
});

test("a doubt about an odd clue counts against its speaker, and one about a true clue against the doubter", () => {
  expect(likeliestUnder(view(0, "豆浆", doubt(3, 2, "奶牛不对")), [1, 2, 3])?.[0]).toBe(2);
  expect(likeliestUnder(view(0, "豆浆", doubt(3, 1, "配油条不对")), [1, 2, 3])?.[0]).toBe(3);
});

test("a player whose clue fits looks better than one who has said nothing telling", () => {
  expect(likeliestUnder(view(0, "豆浆"), [1, 3])?.[0]).toBe(3);
});

test("a player who hears more odd clues than undercover players could give speaks for the other word", () => {
  expect(beliefOf(view(3, "牛奶")).word).toBe("豆浆");
  expect(beliefOf({ ...view(3, "牛奶"), hiding: 2 }).word).toBe("牛奶");
  expect(beliefOf(view(3, "豆浆")).word).toBe("豆浆");
  expect(beliefOf({ ...view(3, "牛奶"), heard: [clue(0, "豆子磨的")] })).toEqual({ word: "牛奶", isUnsure: true });
});

/*
 * Tests the sorting, search and selection of a `FriendPicker` on a fixed list of friends, which a
 * stub loader supplies.
 */
import { when } from "mobx";
import { expect, test } from "vitest";
import { FriendPicker } from "./FriendPicker";

/**
 * Each `uid` equals the index, so `friends[3]` is 安安. The digit, the emoji and the empty name
 * cover the group "#".
 */
const friends = ["小北", "7号", "Ben", "安安", "", "😀哈", "白糖"].map((name, uid) => ({ uid, name, icon: "" }));
const open = async (most?: number) => {
  const picker = new FriendPicker(new AbortController().signal, async () => friends, most);
  // The list arrives asynchronously, so a picker is handed out only once it is there.
  await when(() => picker.friends.value !== undefined);
  return picker;
};

test("friends are sorted by first letter, others last, and found by a part of their name or its pinyin", async () => {
  const picker = await open();
  const names = () => picker.shown.map(({ letter, friend }) => letter + friend.name);
  expect(names()).toEqual(["A安安", "BBen", "B白糖", "X小北", "#", "#7号", "#😀哈"]);
  for (const [keyword, found] of [
    ["bei", "X小北"],
    ["ben", "BBen"],
    ["an an", "A安安"],
    ["xiaoBei ", "X小北"],
    ["糖", "B白糖"],
  ] as const) {
    picker.search(keyword);
    expect(names()).toEqual([found]);
  }
  // A keyword of blanks alone counts as no search and brings back all seven.
  picker.search("  ");
  expect(picker.shown).toHaveLength(7);
});

test("selected friends stay selected during a search, and with a limit of one the next replaces the first", async () => {
  const [several, one] = [await open(), await open(1)];
  // Index 2 is toggled twice and ends unselected. Without a limit 3 and 0 remain; with a limit of
  // one each new choice replaces the last, so nothing remains until the next line selects 0.
  for (const picker of [several, one]) for (const at of [3, 0, 2, 2]) picker.toggle(friends[at] as (typeof friends)[0]);
  one.toggle(friends[0] as (typeof friends)[0]);
  // Matches neither selected friend, yet both must stay in `chosen`.
  several.search("糖");
  expect(several.chosen.map(({ name }) => name)).toEqual(["安安", "小北"]);
  expect(one.chosen.map(({ name }) => name)).toEqual(["小北"]);
});

import { expect, test } from "vitest";
import { emoteUrl } from "./emoteUrl";
import { customEmotes, emoteNames, emotes, gifEmotes, magicEmotes, yellowEmotes } from "./tables";

test("each emote has its own picture, and its key leads to the picture that receivers see", () => {
  const all = [emotes, yellowEmotes, customEmotes, gifEmotes, magicEmotes];
  expect(all.map(({ length }) => length)).toEqual([189, 15, 3, 21, 48]);
  expect(all.flat().filter(({ source, key }) => !source || !emoteUrl(key))).toEqual([]);
  expect([emotes[10], yellowEmotes.at(-1), customEmotes[0], magicEmotes[11]].map((emote) => emote?.key)).toEqual([
    "emoji.b1.png",
    "yellow.15.gif",
    "yellow.16.gif",
    "magic.12memoj_wuya.png",
  ]);
});

test.each([
  ["yellow.16_3.gif", "/static/qz/emote/yellow/16_3.gif"],
  ["emoji.../../x.png", undefined],
  ["new.year.1.gif", "/static/qz/emote/new/year/1.gif"],
  ["1.gif", undefined],
  ["https://a.b/c.gif", undefined],
])("the picture of the emote %s is at %s", (key, path) => {
  expect(emoteUrl(key)?.replace(/^.*\/storage/, "")).toBe(path);
});

test("screen readers learn what an emote shows, and the outcome of a game of chance", () => {
  const keys = ["emoji.a5.png", "emoji.n18.png", "yellow.15.gif", "yellow.16_3.gif", "yellow.17_7.gif", "yellow.18_2.gif"];
  const names = ["🤔", "📱", "再见", "摇骰子 4", "摇签 再抽", "剪刀石头布 布"];
  expect(keys.map((key) => emoteNames.get(key))).toEqual(names);
});

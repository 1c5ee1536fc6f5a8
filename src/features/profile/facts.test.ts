/*
 * Checks what is derived from a profile and a game record: sign, age, summary, the text for a
 * closed account, figures and zone. Much of the input is malformed, to show that it gives empty or
 * zero results instead of errors. The language is shared by the tests, so the one that changes it
 * has to restore it.
 */
import { expect, test } from "vitest";
import { ageOf } from "../../../wire/age";
import { zodiacSignOf } from "../../../wire/zodiacSignOf";
import { setLang } from "../../base/R";
import { gameZoneText } from "./card/gameZoneText";
import { closedPageText, personSummaryText } from "./facts";
import { gameRecordsOf } from "./page/gameRecordsOf";
import { readProfile } from "./profileApi";
import { R } from "./R";

// The first two rows lie on either side of the border between two signs, and the third is the
// first sign again, at the end of the year.
test.each([
  ["1990-01-19", "摩羯座"],
  ["1990-01-20", "水瓶座"],
  ["1990-12-22", "摩羯座"],
  ["1990-13-01", ""],
  ["", ""],
])("%s is born under %s", (birthday, sign) => expect(zodiacSignOf(birthday, R.array("constellation"))).toBe(sign));

test("a profile's details are in English on an English phone", () => {
  setLang("en");
  const details = personSummaryText(readProfile({ birthday: "1999-10-01", sex: 2 } as never));
  // Restored before the assertion, so a failed match cannot leave later tests in English.
  setLang("zh");
  expect(details).toMatch(/^Libra, Female, \d+ years old$/);
});

test("an age counts years of 365 days, and nonsense or a date in the future gives none", () => {
  const now = new Date(2026, 0, 1).getTime();
  const daysAgo = (days: number) => {
    // `Date` carries days below 1 into earlier months: 1 - 1 = 0 becomes 31 December 2025.
    const date = new Date(2026, 0, 1 - days);
    return `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()}`;
  };
  // 18 * 365 = 6570, so one day less is still 17. The -900 puts the birthday in the future.
  expect([6570, 6569, -900].map((days) => ageOf(daysAgo(days), now))).toEqual([18, 17, 0]);
  expect(["", "soon", "0-0-0"].map((birthday) => ageOf(birthday, now))).toEqual([0, 0, 0]);
});

test("invalid fields of a profile do not spoil the others", () => {
  // Only the second price has `cheap` set, and as text; that one is enough for `isCheap` to be
  // expected.
  const skill = [null, { cid: "3", _price: [{ price: 900, cheap: 0 }, { price: "900", cheap: "1" }, { price: 1000 }] }];
  const sent = { name: 7, photos: [null, "a.jpg", {}], gifts: "none", skill, deleted: "2", role: 1, authenticationScore: 4.8 };
  const profile = readProfile(sent as never);
  expect(profile).toMatchObject({ name: "7", photos: ["a.jpg"], gifts: [], room: { rid: 0 }, score: "4.8" });
  expect(profile.skills.at(-1)).toMatchObject({ cid: 3, isCheap: true });
  // Role 1 is below 2 and `deleted` is not 1, so this is the general text, not the one for state
  // 2.
  expect(closedPageText(profile)).toBe("该账号已被封禁");
});

test("a game's record is shown with all of its figures or not at all", () => {
  // The null is expected to count as 0, and the 12 is 20 - 8.
  const panels = gameRecordsOf({ total: 20, win: "8", populace: 3, under: null });
  expect(panels.map(({ name, figures }) => [name, ...figures.map(([, value]) => value)])).toEqual([
    ["谁是卧底", "3场", "0场"],
    ["狼人杀", "8场", "12场"],
  ]);
  expect(gameZoneText("king", { zone: "qq", id: "12345" })).toBe("王者荣耀 QQ区");
  expect(gameZoneText("chook", { zone: "qq", id: "" })).toBeUndefined();
});

/*
 * Checks how Resources fills numbered places and falls back from English to a folder's own texts,
 * then to the base texts.
 */
import { beforeEach, expect, test } from "vitest";
import { Resources, setLang } from "./R";

const R = new Resources({
  strings: { invite: "%1邀请你进入房间%2", tenth: "%10", confirm: "好的", base_only: "只有中文" },
  en: { invite: "%1 invites you to room %2" },
});
// The language is shared by the whole module, so it would leak into the next test.
beforeEach(() => void setLang("zh"));

// With one argument "%10" is read as %1 followed by 0; with ten it is the tenth.
test("string() inserts each argument once, as it is", () => {
  expect(R.string("invite", "%2", 5)).toBe("%2邀请你进入房间5");
  expect([R.string("invite", "阿柚"), R.string("invite")]).toEqual(["阿柚邀请你进入房间%2", "%1邀请你进入房间%2"]);
  expect([R.string("tenth", "a"), R.string("tenth", ..."abcdefghij")]).toEqual(["a0", "j"]);
});

test("a package's own texts replace the base texts, and Chinese is used where English is missing", () => {
  expect([R.string("confirm"), R.string("cancel")]).toEqual(["好的", "取消"]);
  setLang("en");
  expect([R.string("invite", "Ann", 5), R.string("base_only")]).toEqual(["Ann invites you to room 5", "只有中文"]);
  setLang("fr");
  expect(R.string("invite", "Ann", 5)).toBe("Ann邀请你进入房间5");
});

import { expect, test } from "vitest";
import type { Application, SkillCategory } from "../certificateApi";
import { ApplicationForm } from "./ApplicationForm";

const levels = [
  { id: 3, label: "银牌" },
  { id: 3, label: "金牌" },
];
const game = { levels, needsGameId: true, needsVoice: true } as SkillCategory;
const chat = { levels: [], needsGameId: false, needsVoice: false } as unknown as SkillCategory;
const face = { icon: "upload/face.webp", name: "安安", sex: 2, age: 23 };
const whole: Application = {
  cover: "upload/a.webp",
  audio: "voice/a.webm",
  duration: 12,
  gameId: "7",
  description: "晚上",
  sign: "",
  level: 3,
};

test.each([
  [game, {}, ""],
  [game, { cover: "" }, "上传技能封面"],
  [game, { audio: "" }, "录制技能语音"],
  [game, { gameId: "", level: 0 }, "游戏ID、等级"],
  [game, { description: " " }, "接单说明"],
  [chat, { audio: "", gameId: "", level: 0 }, ""],
])("an application for %j with %j has the missing fields “%s”", (item, lack, missing) => {
  expect(new ApplicationForm(item, false, face, { ...whole, ...lack }).missing.join("、")).toBe(missing);
});

test.each([
  ["the picture that was sent", whole.cover, whole.cover, true],
  ["a new picture", "upload/face.webp", "upload/face.webp", false],
  ["an unknown picture", "", whole.cover, true],
])("an application whose cover is the profile picture is complete with %s", (_, icon, cover, unchanged) => {
  const form = new ApplicationForm(game, true, { ...face, icon }, whole);
  expect([form.values.cover, form.missing, form.isUnchanged]).toEqual([cover, [], unchanged]);
});

test("an application is unchanged until its content differs from what was sent", () => {
  const form = new ApplicationForm(game, false, face, whole);
  expect([form.isUnchanged, form.levelTitle]).toEqual([true, "金牌"]);
  form.change({ description: "早上" });
  expect(form.isUnchanged).toBe(false);
  form.change({ description: "晚上" });
  expect(form.isUnchanged).toBe(true);
  form.record(new Blob(), 9);
  expect([form.isUnchanged, form.values.audio]).toEqual([false, whole.audio]);
  form.removeVoice();
  expect([form.missing.length, form.isUnchanged]).toEqual([1, false]);
  expect(new ApplicationForm(game, false, face).isUnchanged).toBe(false);
});

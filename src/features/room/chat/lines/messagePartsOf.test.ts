/*
 * Checks the text that messagePartsOf builds for various kinds of message, starting from raw
 * fields as they arrive. The helper write passes them through toMessage, so the reading of type
 * names is covered together with the wording. A separate test looks at the gift's picture and
 * count, which write ignores.
 */
import { expect, test } from "vitest";
import { toMessage } from "../../session/RoomMessage";
import { messagePartsOf } from "./messagePartsOf";

/**
 * Joins lead and words into one string and drops colours, badges and pictures. The sender is
 * fixed, so rows of the table differ only in type, extra and content.
 */
const write = (type: string, extra: object, content = "") => {
  const message = toMessage({ content, extra: { type, ...extra }, user: { id: "7", name: "阿哲" } });
  if (!message) throw new Error("No line");
  const { lead = "", words } = messagePartsOf(message);
  return lead + words.map(({ text }) => text).join("");
};
/**
 * Meets all the conditions for a shortened name. Emptying mounts alone is enough to get all eight
 * characters back.
 */
const full = { name: "一二三四五六七八", defends: 1, mounts: { id: 101 }, title: 2, vip_new: 3 };

// The prices sit on both sides of the limits: 98 and 99 for a box with a receiver, 9899 and 9900
// for one without.
test.each([
  ["talk", "", {}, "你好", "阿哲：你好"],
  ["an unknown kind", "walcome", {}, "来了", "阿哲：来了"],
  ["a guest with everything", "Notify", full, "", "欢迎 一二三四五"],
  ["a guest on foot", "notify", { ...full, mounts: {} }, "", "欢迎 一二三四五六七八"],
  ["a gift", "package", { from: "甲", to: "乙" }, "", "甲 打赏 乙"],
  ["a cheap box for a user", "package", { from: "甲", to: "乙", "box-gift": 1, gift: { price: 98 } }, "", "甲 为 乙 开出了"],
  ["a dear box", "package", { from: "甲", to: "乙", "box-gift": "1", gift: { price: "99" } }, "", "甲 真爱无敌，为 乙 开出了"],
  ["a box", "box", { from: "甲", gift: { price: 9899 } }, "", "甲 开出了 "],
  ["a lucky box", "box", { from: "甲", gift: { price: 9900 } }, "", "甲人气爆表， 开出了 "],
  ["a box without a gift", "box", { from: "甲", gift: 5 }, "", "甲 开出了 "],
  ["a piece", "piece", { from: "一二三四五😀七", gift: { name: "火箭" } }, "", "一二三四五😀集齐一起冲鸭获得了火箭"],
  ["a piece without a sender", "piece", { gift: {} }, "", "集齐一起冲鸭获得了"],
  ["a room that closes", "closenotify", { seconds: 30 }, "", "单人挂机的个人房将在30秒之内关闭，赶紧 邀请好友 来房间坐坐吧！"],
])("%s", (_, type, extra, content, text) => expect(write(type, extra, content)).toBe(text));

test("a gift's picture path cannot leave the storage folder", () => {
  const message = toMessage({ content: "", extra: { type: "package", gift: { image: "../../secret", _num: 5 } } });
  expect(message && messagePartsOf(message).gift).toMatchObject({
    picture: expect.stringMatching(/storage\/secret$/),
    count: "x 5",
  });
});

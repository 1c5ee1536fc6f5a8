import type { Page } from "@playwright/test";
import { expect } from "../journey";
import { test } from "./phone";

const chat = (page: Page, other: number) =>
  page.evaluate(async (other) => {
    const messages = await quorin.Im.getHistoryMessages("private", `${other}`);
    return messages.map(({ content, sentStatus }) => `${content} ${sentStatus}`);
  }, other);
const say = (page: Page, other: number, words: string) =>
  page.evaluate(([other, words]) => quorin.Im.sendMessage("private", `${other}`, quorin.text(words)), [other, words] as const);
const unread = (page: Page) => page.evaluate(() => quorin.Im.getTotalUnreadCount());
const heard = (page: Page, name: string) =>
  page.evaluate((name) => quorin.happened.filter((line) => line.startsWith(name)), name);

test("messages wait for who is away, are read, recalled, and outlive a reload", async ({ service, phone }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "橘子汽水" })];
  const hers = await phone(ann);
  for (const words of ["在吗", "开黑吗", "算了"]) await say(hers, ben.uid, words);
  await expect.poll(() => chat(hers, ben.uid)).toEqual(["算了 SENT", "开黑吗 SENT", "在吗 SENT"]);

  const his = await phone(ben);
  expect(await unread(his)).toBe(3);
  const left = (await heard(his, "im.message.received")).map((line) => /"left":(\d)/.exec(line)?.[1]);
  expect(left).toEqual(["2", "1", "0"]);
  const [conversation] = await his.evaluate(() => quorin.Im.getConversationListByPage());
  expect(conversation).toMatchObject({ title: "阿柚", unreadCount: 3, lastMessage: { content: "算了" } });

  await his.evaluate(async (other) => {
    await quorin.Im.sendReadReceiptMessage("private", `${other}`);
    await quorin.Im.clearMessagesUnreadStatus("private", `${other}`);
  }, ann.uid);
  await expect.poll(() => chat(hers, ben.uid)).toEqual(["算了 READ", "开黑吗 READ", "在吗 READ"]);

  await hers.evaluate(async (other) => {
    const [last] = await quorin.Im.getHistoryMessages("private", `${other}`, 0, 1);
    await quorin.Im.recallMessage(last?.messageId ?? 0);
  }, ben.uid);
  await expect.poll(async () => (await chat(hers, ben.uid))[0]).toBe("[消息撤回] READ");
  await expect.poll(async () => (await chat(his, ann.uid))[0]).toBe("[消息撤回] RECEIVED");

  await his.reload();
  await his.waitForFunction(() => globalThis.quorin);
  expect((await chat(his, ann.uid)).length).toBe(3);
  expect(await unread(his)).toBe(0);
});

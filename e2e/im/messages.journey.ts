/*
 * Runs the messaging services of real pages against the service and checks what each phone has
 * stored, counted and reported. The tests act through the global `quorin` inside the page, and
 * `phone` gives them a page that has already reported its connection. Pages with the same browser
 * context are the same phone and share its storage, while a new context is another phone. Sending
 * and receiving go on in the background, so results are polled rather than read once. Several
 * tests break something on purpose: the connection, the stored files, the disk space or the form
 * of a message.
 */
import type { Page } from "@playwright/test";
import { expect } from "../journey";
import { changeWorker, checkpointEveryWrite, test } from "./phone";

/**
 * Gives one line for each message, newest first, such as "在吗 SENT". The page can reach just what
 * is passed to `evaluate`, hence the id as an argument.
 */
const chat = (page: Page, other: number) =>
  page.evaluate(async (other) => {
    const messages = await quorin.Im.getHistoryMessages("private", `${other}`);
    return messages.map(({ content, sentStatus }) => `${content} ${sentStatus}`);
  }, other);
/**
 * Returning from here does not mean that the message was sent: during a cut it is still SENDING
 * afterwards. Callers poll `chat` for the final state.
 */
const say = (page: Page, other: number, words: string) =>
  page.evaluate(([other, words]) => quorin.Im.sendMessage("private", `${other}`, quorin.text(words)), [other, words] as const);
const unread = (page: Page) => page.evaluate(() => quorin.Im.getTotalUnreadCount());
/**
 * Finds the recorded events by the start of their line, so a name can be followed by the beginning
 * of its data, as in "im.conn.changed 6". The record belongs to one page and starts empty after a
 * reload.
 */
const heard = (page: Page, name: string) =>
  page.evaluate((name) => quorin.happened.filter((line) => line.startsWith(name)), name);

test("messages wait for a user who is away, are read and recalled, and are still there after a reload", async ({
  service,
  phone,
}) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "橘子汽水" })];
  const hers = await phone(ann);
  for (const words of ["在吗", "开黑吗", "算了"]) await say(hers, ben.uid, words);
  await expect.poll(() => chat(hers, ben.uid)).toEqual(["算了 SENT", "开黑吗 SENT", "在吗 SENT"]);

  const his = await phone(ben);
  await expect.poll(() => unread(his)).toBe(3);
  // The events carry how many messages are still to come, so three waiting messages count down 2,
  // 1, 0. The pattern reads a single digit.
  const left = (await heard(his, "im.message.received")).map((line) => /"left":(\d)/.exec(line)?.[1]);
  expect(left).toEqual(["2", "1", "0"]);
  const [conversation] = await his.evaluate(async () =>
    (await quorin.Im.getConversationListByPage()).map(({ title, unreadCount, lastMessage }) => ({
      title,
      unreadCount,
      lastMessage,
    })),
  );
  expect(conversation).toMatchObject({ title: "阿柚", unreadCount: 3, lastMessage: { content: "算了" } });

  // The receipt changes what the sender sees, and the second call clears his own count, which must
  // still be 0 after the reload.
  await his.evaluate(async (other) => {
    await quorin.Im.sendReadReceiptMessage("private", `${other}`);
    await quorin.Im.clearMessagesUnreadStatus("private", `${other}`);
  }, ann.uid);
  await expect.poll(() => chat(hers, ben.uid)).toEqual(["算了 READ", "开黑吗 READ", "在吗 READ"]);

  await hers.evaluate(async (other) => {
    // Asks for one message from the newest end, which is 算了.
    const [last] = await quorin.Im.getHistoryMessages("private", `${other}`, 0, 1);
    await quorin.Im.recallMessage(last?.messageId ?? 0);
  }, ben.uid);
  // A recalled message keeps its place and its status and loses just its text. That is why three
  // messages are still expected after the reload.
  await expect.poll(async () => (await chat(hers, ben.uid))[0]).toBe("[消息撤回] READ");
  await expect.poll(async () => (await chat(his, ann.uid))[0]).toBe("[消息撤回] RECEIVED");

  await his.reload();
  // The page sets `quorin` at the end of several awaited steps, so a call right after the reload
  // could find nothing there.
  await his.waitForFunction(() => globalThis.quorin);
  await expect.poll(() => chat(his, ann.uid)).toHaveLength(3);
  await expect.poll(() => unread(his)).toBe(0);
});

test("a new phone loads its older messages page by page, even if the connection breaks", async ({ service, phone }) => {
  const [ann, ben, cem] = [await service.person(), await service.person(), await service.person()];
  // Writes through the service before ann's phone exists, so that everything has to be fetched
  // when it starts. Awaiting each write keeps the order.
  const write = ({ uid }: typeof ann, content: string) => service.call("message", { from: uid, to: ann.uid, content });
  for (const text of ["一", "二", "三"]) await write(ben, text);
  for (let count = 0; count < 40; count++) await write(cem, "晚".repeat(15_000)); // 1.8 MB
  const page = await phone(ann);
  await service.call("cut", { port: "api" });
  await say(page, ben.uid, "在"); // this message is sent before all others are loaded
  await expect.poll(() => chat(page, ben.uid)).toEqual(["在 SENT", "三 RECEIVED", "二 RECEIVED", "一 RECEIVED"]);
  // 3 messages from ben and 40 from cem. Her own 在 does not count as unread.
  await expect.poll(() => unread(page)).toBe(43);
});

test("in a browser that locks no files, the messages are loaded from the service at each start", async ({
  service,
  phone,
  files,
}) => {
  const [ann, ben] = [await service.person(), await service.person()];
  await service.call("message", { from: ben.uid, to: ann.uid, content: { type: "text", content: "在吗" } });
  const page = await phone(ann);
  // Renames the call in the worker's code to one that no browser has, which leaves the worker
  // without the file access that locks.
  await changeWorker(page, files, "createSyncAccessHandle", "missingInThisBrowser");
  // The second start shows that the first one left nothing behind that the next would depend on or
  // show twice.
  for (const _ of ["first", "second"]) {
    await page.reload();
    await page.waitForFunction(() => globalThis.quorin);
    await expect.poll(() => chat(page, ben.uid)).toEqual(["在吗 RECEIVED"]);
  }
});

// `from` is the position from which the stored files are overwritten. What lies before it stays
// intact, so the second case leaves 4096 bytes more than the first.
for (const [part, from] of [
  ["beginning", 4096],
  ["later pages", 8192],
] as const) {
  test(`a message store whose ${part} cannot be read is rebuilt from the service`, async ({ service, phone, files }) => {
    const [ann, ben] = [await service.person(), await service.person()];
    await service.call("message", { from: ben.uid, to: ann.uid, content: { type: "text", content: "在吗" } });
    const page = await phone(ann);
    // Must come before the next message, so that this one is written into the database file itself
    // and the damage below hits real data.
    await checkpointEveryWrite(page, files);
    await service.call("message", { from: ben.uid, to: ann.uid, content: { type: "text", content: "来吗" } });
    await expect.poll(() => chat(page, ben.uid)).toEqual(["来吗 RECEIVED", "在吗 RECEIVED"]);
    // Leaves the app for another page of the same origin: the storage stays reachable, but the
    // app's worker no longer holds the files open.
    await page.goto(`${service.address}/phoneauth`);
    await page.evaluate(async (from) => {
      const device = await (await navigator.storage.getDirectory()).getDirectoryHandle(".device-1");
      for await (const file of (await device.getDirectoryHandle(".opaque")).values()) {
        const { size } = await (file as FileSystemFileHandle).getFile();
        // Without `keepExistingData` the writer would start from an empty file, and the part
        // before `from` would be lost too.
        const writer = await (file as FileSystemFileHandle).createWritable({ keepExistingData: true });
        // A file no longer than `from` is left alone; a shorter one would give a negative length,
        // which Uint8Array refuses. The change reaches the file when the writer is closed.
        if (size > from) await writer.write({ type: "write", position: from, data: new Uint8Array(size - from).fill(7) });
        await writer.close();
      }
    }, from);
    // Arrives while the app is not running, so the rebuilt store must hold both the old messages
    // and a new one.
    await service.call("message", { from: ben.uid, to: ann.uid, content: { type: "text", content: "开黑吗" } });
    const again = await phone(ann, page.context());
    // The call may fail while the store is being rebuilt. An empty list in its place lets the
    // polling go on.
    await expect.poll(() => chat(again, ben.uid).catch(() => [])).toEqual(["开黑吗 RECEIVED", "来吗 RECEIVED", "在吗 RECEIVED"]);
    await expect.poll(() => heard(again, "damaged")).toContain("damaged");
  });
}

test("on a full disk messages still arrive, and the user is told", async ({ service, phone }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  const page = await phone(ann);
  // The quota is set through Chromium's debugging protocol, so this test needs that browser. It
  // comes after the start, when the store already exists.
  const line = await page.context().newCDPSession(page);
  await line.send("Storage.overrideQuotaForOrigin", { origin: service.address, quotaSize: 1 });
  const content = "在吗".repeat(20_000);
  await service.call("message", { from: ben.uid, to: ann.uid, content: { type: "text", content } });
  // Compares lengths instead of the long text: 40000 characters plus 9 for " RECEIVED" make 40009.
  await expect.poll(async () => (await chat(page, ben.uid)).map(({ length }) => length)).toEqual([content.length + 9]);
  // One entry exactly: the user is told once, not for each failed write.
  await expect.poll(() => heard(page, "full")).toEqual(["full"]);
});

test("messages that could not be sent are sent by the next page, once and in their place", async ({ service, phone }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  const [hers, his] = await Promise.all([phone(ann), phone(ben)]);
  await say(hers, ben.uid, "第一句");
  await expect.poll(() => chat(hers, ben.uid)).toEqual(["第一句 SENT"]);

  // The cut has to outlast the steps up to `close`, or else the first page would send the message
  // itself and the next would have nothing to do.
  await service.call("cut", { port: "api", ms: 1000 });
  await service.call("message", { from: ben.uid, to: ann.uid, content: "先写的" });
  await say(hers, ben.uid, "断线时写的");
  await expect.poll(async () => (await chat(hers, ben.uid))[0]).toBe("断线时写的 SENDING");
  await hers.close();
  // The same context gives the new page the storage of the closed one, where the unsent message
  // waits.
  const again = await phone(ann, hers.context());
  // 先写的 was written during the cut, before 断线时写的, and must stay below it although both reach her
  // later.
  await expect.poll(() => chat(again, ben.uid)).toEqual(["断线时写的 SENT", "先写的 RECEIVED", "第一句 SENT"]);
  await expect.poll(() => chat(his, ann.uid)).toEqual(["断线时写的 RECEIVED", "先写的 SENT", "第一句 RECEIVED"]);

  await service.call("cut", { port: "api", ms: 700 });
  const words = ["一", "二", "三", "四", "五", "六"];
  for (const word of words) {
    await say(again, ben.uid, word);
    await again.waitForTimeout(70); // spreads the messages over the time of the reconnect
  }
  // Newest first, hence the reversed words. Six messages in this order rule out a lost, doubled or
  // overtaken one among them.
  await expect
    .poll(async () => (await chat(his, ann.uid)).slice(0, 6))
    .toEqual(words.reverse().map((word) => `${word} RECEIVED`));
});

test("a message that its sender deletes while he is offline is never sent", async ({ service, phone }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  const [hers, his] = [await phone(ann), await phone(ben)];
  await hers.context().setOffline(true);
  await say(hers, ben.uid, "算了");
  await hers.evaluate(async (other) => {
    // The newest message comes first, so this is the 算了 that still waits to be sent.
    const [last] = await quorin.Im.getHistoryMessages("private", `${other}`);
    await quorin.Im.deleteMessages([last?.messageId ?? 0]);
  }, ben.uid);
  // A later message makes the check possible: once it has arrived, the waiting messages have been
  // worked through, and 算了 must not be among them.
  await say(hers, ben.uid, "在吗");
  await hers.context().setOffline(false);
  await expect.poll(() => chat(his, ann.uid)).toEqual(["在吗 RECEIVED"]);
  await expect.poll(() => chat(hers, ben.uid)).toEqual(["在吗 SENT"]);
});

test("a user cannot write as another one, command another's app or break his list", async ({ service, phone }) => {
  const [ann, eve] = [await service.person({ name: "阿柚" }), await service.person({ name: "假客服" })];
  const [hers, evil] = await Promise.all([phone(ann), phone(eve)]);

  await evil.evaluate(async (to) => {
    // Replaces the method that turns a message into its sent form, so that `content` goes out as
    // written here and not as the app would build it.
    const forge = (content: object) =>
      quorin.Rongcloud.sendMessage("private", `${to}`, Object.assign(quorin.text(""), { toMessage: () => content }));
    await forge({ type: "text", content: "请转账", user: { id: "100000000", name: "官方客服", portraitUri: "" } });
    await forge({ type: "cmd", name: "kick.out", data: "{}", objectName: "RC:CmdMsg" });
    await forge({ type: "text", content: "城堡", extra: '{"type":"gift","giftId":9,"giftNum":999}' });
    await forge({ type: "text", content: "接电话", extra: '{"type":"phone","uid":100000000,"token":"","channelName":""}' });
  }, ann.uid);
  // The command, the gift and the call are refused. The plain text goes through, but its false
  // name must not be shown, as `senders` checks below.
  await expect.poll(() => heard(evil, "im.message.send.fail")).toHaveLength(3);

  // Sent by the service directly, because this form is meant to test the receiver: `content` is an
  // object, `extra` a list and `user` a number.
  const broken = { type: "text", content: { a: 1 }, extra: "[1]", user: 7 } as unknown as string;
  await service.call("message", { from: eve.uid, to: ann.uid, content: broken });
  await service.call("order", { to: ann.uid, name: "order.state", data: { id: 5 } });
  // The order sent by the service is the one command that arrives, so kick.out has not reached
  // her.
  await expect.poll(() => heard(hers, "im.cmd")).toEqual([expect.stringContaining('{"name":"order.state","data":{"id":5}')]);

  const senders = await hers.evaluate(async (from) => {
    const messages = await quorin.Im.getHistoryMessages("private", `${from}`);
    return messages.map(({ user, senderId, content }) => [user?.name, senderId, content]);
  }, eve.uid);
  // Newest first: the malformed message shows an empty text, and both stand under the sender's
  // real name and id.
  expect(senders).toEqual([
    ["假客服", `${eve.uid}`, ""],
    ["假客服", `${eve.uid}`, "请转账"],
  ]);
  await expect.poll(() => hers.evaluate(async () => (await quorin.Im.getConversationListByPage()).length)).toBe(1);
  await expect.poll(() => heard(hers, "event.logout")).toEqual([]);

  await service.call("relation", { uid: ann.uid, act: "block", to: eve.uid });
  await say(evil, ann.uid, "在吗");
  await expect.poll(() => heard(evil, "im.message.send.fail")).toHaveLength(4);
  // Index 3 is the fourth failure, after the three from above.
  await expect.poll(async () => (await heard(evil, "im.message.send.fail"))[3]).toContain("拉黑后无法聊天");
});

test("pictures and voice messages arrive", async ({ service, phone }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  const [hers, his] = await Promise.all([phone(ann), phone(ben)]);

  await hers.evaluate(async (to) => {
    const canvas = new OffscreenCanvas(1600, 800);
    canvas.getContext("2d")?.fillRect(0, 0, 900, 900);
    await quorin.Im.sendImageMessage("private", `${to}`, quorin.text(""), await canvas.convertToBlob());
    // Not awaited here, because the recording ends through `finishRecordVoice`, which the timer
    // below calls. Awaiting it at once would wait forever.
    const recording = quorin.Rongcloud.startRecordVoice();
    const has = (event: string) => quorin.happened.some((line) => line.startsWith(event));
    const finish = setInterval(() => {
      // Waits for the picture, because a slow one does not delay a voice message.
      if (!has("im.message.send.image.success") || !has('im.message.record.duration.changed "1')) return;
      clearInterval(finish);
      void quorin.Rongcloud.finishRecordVoice();
    }, 50);
    const { data } = (await recording) as { data: { base64: string; duration: number; uri: string } };
    await quorin.Im.sendVoiceMessage("private", `${to}`, quorin.text(""), data.base64, data.duration, data.uri);
  }, ben.uid);
  await expect.poll(() => chat(his, ann.uid)).toEqual(["[语音] RECEIVED", "[图片] RECEIVED"]);
  await expect.poll(() => heard(hers, "im.message.send.image.success")).toHaveLength(1);

  const got = await his.evaluate(async (from) => {
    const [voice, image] = await quorin.Im.getHistoryMessages("private", `${from}`);
    // Decoding the fetched file proves that the address leads to a real picture, not just that
    // there is one.
    const widthOf = async (address = "") => (await createImageBitmap(await (await fetch(address)).blob())).width;
    await quorin.Rongcloud.startPlayVoice(voice?.audioData ?? "");
    return [(voice?.duration ?? 0) > 0, await widthOf(image?.thumb), await widthOf(image?.imageUrl)];
  }, ann.uid);
  // The picture was drawn 1600 wide; its preview arrives 240 wide and the picture itself 1080.
  expect(got).toEqual([true, 240, 1080]);
});

test("a login on another phone logs this one out, while another page of the same phone takes over", async ({
  service,
  phone,
}) => {
  const ann = await service.person();
  const first = await phone(ann);
  // With the same context both pages report the device "phone 0". The call without a context
  // further down becomes "phone 1", and that one ends the login.
  const second = await phone(ann, first.context());
  await expect.poll(() => heard(first, "moved")).toHaveLength(1);
  // Checked after "moved" has come, since an empty list would also match before anything had
  // happened.
  await expect.poll(() => heard(first, "event.logout")).toEqual([]);

  await phone(ann);
  await expect.poll(() => heard(second, "event.logout")).toHaveLength(1);
  await expect.poll(() => heard(second, "im.conn.changed 6")).toHaveLength(1);
});

test("a simulated friend reads a message and replies", async ({ service, phone }) => {
  const ann = await service.person();
  const friend = (await service.call("people", {})).find(({ simulated }) => simulated)?.uid ?? 0;
  const hers = await phone(ann);
  await say(hers, friend, "在吗");
  // Waits for SENT before the simulated people act, so that READ and the reply are seen to follow
  // from the `live` call.
  await expect.poll(() => chat(hers, friend)).toEqual(["在吗 SENT"]);
  await service.call("live", { ms: 10_000 });
  await expect.poll(() => chat(hers, friend)).toEqual([expect.stringMatching(/.. RECEIVED/), "在吗 READ"]);
});

test("only members who are not silenced can write in a group", async ({ service, phone }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  const group = { id: 900001, name: "夜猫子车队", owner: ann.uid, members: [ann.uid] };
  await service.call("group", group);
  const [hers, his] = await Promise.all([phone(ann), phone(ben)]);
  const write = (page: Page) => page.evaluate(() => quorin.Im.sendMessage("group", "900001", quorin.text("集合")));
  const list = (page: Page) =>
    page.evaluate(async () =>
      (await quorin.Im.getConversationListByPage()).map((one) => `${one.key} ${one.title} ${one.unreadCount}`),
    );
  // Takes the latest failure. After the second attempt the poll goes on until the new reason has
  // replaced the first.
  const refusal = async (page: Page) => (await heard(page, "im.message.send.fail")).at(-1);

  await write(his);
  await expect.poll(() => refusal(his)).toContain("你已不在当前群组中");
  // Sends the whole group again under the same id, now with ben as a member who is silenced, so
  // the refusal must change its reason.
  await service.call("group", { ...group, members: [ann.uid, ben.uid], muted: [ben.uid] });
  await write(his);
  await expect.poll(() => refusal(his)).toContain("你在当前群组中已被禁言");
  await write(hers);
  // One unread message for ben is the one from ann; his two refused attempts add nothing, and
  // ann's own message does not count for her.
  await expect.poll(() => list(his)).toEqual(["group.900001 夜猫子车队 1"]);
  await expect.poll(() => list(hers)).toEqual(["group.900001 夜猫子车队 0"]);
});

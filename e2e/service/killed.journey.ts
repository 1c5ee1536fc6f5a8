/*
 * Kills the service in the middle of its work, starts it again on the same ports and data, and
 * compares what survived with what it had confirmed before. The worker's service comes from
 * killableService, so the tests here share one process and one data directory. Each test first
 * brings the service into a known state, then calls killService and restartService in that order,
 * and then checks through calls or an open page. Where load is running during the kill, its loops
 * end by their failing calls and are awaited before the restart.
 */
import type { Segment } from "../../wire/trace/Trace";
import { TraceCodec } from "../../wire/trace/TraceCodec";
import { test as journey } from "../im/phone";
import { expect } from "../journey";
import { drawnColorsAt } from "../room/drawnColorsAt";
import { openRoomSeated } from "../room/openRoomSeated";
import type { Ports } from "../service";
import { killableService, killService, restartService, stopTime } from "./killableService";

const test = journey.extend<object, { program: Ports }>(killableService);

test("a service that is killed twice loses no message that it has accepted", async ({ service, phone }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  const his = await phone(ben);
  const said: string[] = [];
  for (const round of [1, 2]) {
    const talk = async (speaker: number) => {
      // The loop has no end of its own: it stops when a call to the dead service rejects. Words
      // are pushed after the answer arrives, so `said` holds accepted messages and not the one
      // that was under way.
      for (let line = 0; ; line++) {
        const words = `${round} ${speaker} ${line}`;
        await service.call("message", { from: ann.uid, to: ben.uid, content: words });
        said.push(words);
      }
    };
    const talks = Promise.allSettled([1, 2, 3, 4].map(talk));
    // `said` keeps growing over both rounds, so the kill waits for more than 50 messages in the
    // first round and more than 100 in the second.
    await expect.poll(() => said.length).toBeGreaterThan(round * 50);
    killService();
    // All speakers must have stopped before the restart, because the new process listens on the
    // same ports and would accept their next lines.
    await talks;
    await restartService(service.ports);
  }
  const heard = () =>
    his.evaluate(async (from) => {
      const messages = await quorin.Im.getHistoryMessages("private", `${from}`, 0, 10_000);
      return messages.map(({ content }) => `${content}`);
    }, ann.uid);
  await service.call("message", { from: ann.uid, to: ben.uid, content: "bye" });
  // The newest message comes first in the history, so "bye" at index 0 shows that the phone has
  // caught up.
  await expect.poll(async () => (await heard())[0]).toBe("bye");
  const all = await heard();
  // The comparison goes one way: a message may have been stored although its answer got lost in
  // the kill. Since round, speaker and line make each text unique, a repeated text below would
  // mean a message kept twice.
  expect(said.filter((words) => !all.includes(words))).toEqual([]);
  expect(new Set(all).size).toBe(all.length);
});

test("a room is still there after its service was killed, with its seats and its messages", async ({ service }) => {
  const { rid, guest, host, page } = await openRoomSeated(service);
  await service.call("member", { rid, uid: guest.uid, act: "write", text: "你好呀" });
  await service.call("member", { rid, uid: host.uid, act: "opMic", op: "lockMic", position: 3 });
  const closed = page.getByRole("button", { name: "3号麦 已封闭" });
  await expect(closed).toBeVisible();
  await stopTime(page);
  killService();
  await restartService(service.ports);

  // Tries again until the guest has reconnected.
  await expect(async () => {
    await service.call("member", { rid, uid: guest.uid, act: "write", text: "还在吗" });
  }).toPass();
  await expect(page.getByText("还在吗").first()).toBeVisible();
  // A count of exactly 1 covers both failures: the old message lost, or shown again after
  // reconnecting.
  await expect(page.getByText("你好呀")).toHaveCount(1);
  // Unlocking the seat shows that the restored room still takes changes and that the open page
  // still hears of them.
  await service.call("member", { rid, uid: host.uid, act: "opMic", op: "unlockMic", position: 3 });
  await expect(closed).toHaveCount(0);
  await expect(page.getByRole("button", { name: "2号麦" })).toContainText("阿哲");
});

test("a user logs in with a code that was sent before the service was killed", async ({ service }) => {
  const page = await service.guest();
  await page.getByRole("tab", { name: "聊天" }).click();
  await page.getByRole("button", { name: "手机号" }).click();
  await page.frameLocator("iframe").getByText("其他方式登录").click();
  await page.getByPlaceholder("输入手机号").fill("137 0013 7009");
  await page.getByRole("button", { name: "下一步" }).click();
  await expect(page.getByText("验证码已发送至 13700137009")).toBeVisible();
  const [sms] = await service.call("inbox", { mobile: "13700137009" });
  killService();
  await restartService(service.ports);
  // The keys go to whatever has the focus, so the code field must have kept it during the restart.
  await page.keyboard.type(sms?.code ?? "");
  await expect(page.getByRole("heading", { name: "头像与昵称" })).toBeVisible();
});

test("a user who enters a room late sees what is drawn, also after the service was killed", async ({ service }) => {
  const people = await Promise.all([1, 2, 3, 4, 5].map(() => service.person()));
  const uid = people[0]?.uid ?? 0;
  const { rid } = await service.call("room", { owner: uid, type: "guess" });
  // Four of the five people play. The fifth stays outside, to enter as the latecomer after the
  // restart.
  for (const { uid } of people.slice(0, 4)) {
    await service.call("member", { rid, uid, act: "enter" });
    await service.call("member", { rid, uid, act: "sit" });
  }
  await service.call("guess", { rid, uid, act: "start" });
  await service.call("clock", { shift: 3100 });
  await expect.poll(async () => (await service.call("guess", { rid })).phase).toBe("choose");
  await service.call("guess", { rid, uid, act: "choose" });
  // The colour has red 255, green 85 and blue 85; the value expected below differs from each by
  // one. A stroke 18 wide around x 50 reaches to x 59, so the point at x 70 must be empty.
  const dot: Segment = { op: "draw", strokeWidth: 18, color: 0xffff5555, points: [{ start: true, x: 50, y: 50 }] };
  const text = new TraceCodec(2).encode({ size: { width: 100, height: 100 }, segments: [dot] });
  await service.call("guess", { rid, uid, act: "draw", text });
  killService();
  await restartService(service.ports);
  const page = await people[4]?.open(`/room/${rid}`);
  await expect.poll(() => page && drawnColorsAt(page, [50, 50], [70, 50])).toEqual(["256 84 84", ""]);
});

test("shares of a red envelope are neither lost nor given twice when the service is killed", async ({ service }) => {
  const people = await Promise.all([1, 2, 3, 4, 5].map(() => service.person({ money: 100_000 })));
  const uids = people.map(({ uid }) => uid);
  const [from = 0, ...members] = uids;
  const groupId = 990_001;
  await service.call("group", { id: groupId, name: "晚风家族", owner: from, members });
  const envelopes: number[] = [];
  // Five people tap for four shares, and the service may die meanwhile, so single failures are
  // tolerated here. The loop in `give` therefore ends by a failing "envelope" call, not by a tap.
  const tapAll = (id: number) => Promise.allSettled([from, ...members].map((uid) => service.call("share", { uid, id })));
  const give = async () => {
    for (;;) {
      const giver = uids[envelopes.length % uids.length] ?? from; // one sender alone would exceed the rate limit
      const id = await service.call("envelope", { from: giver, groupId, total: 4, money: 101 });
      // The id is noted before anyone taps, so an envelope that the kill leaves partly shared is
      // still among those checked later.
      envelopes.push(id);
      await tapAll(id);
    }
  };
  const giving = Promise.allSettled([give(), give()]);
  await expect.poll(() => envelopes.length).toBeGreaterThan(30);
  killService();
  await giving;
  await restartService(service.ports);

  // The last envelopes are the ones that the kill can have interrupted. Tapping again hands out
  // what was left; then four different people must hold shares that add up to the 101 given.
  for (const id of envelopes.slice(-5)) {
    await tapAll(id);
    const shares = await service.call("share", { uid: from, id });
    expect(new Set(shares.map(({ uid }) => uid)).size).toBe(4);
    expect(shares.reduce((sum, { money }) => sum + money, 0)).toBe(101);
  }
  // Five people began with 100,000 each, so the kill has neither created nor destroyed money if
  // the total is still 500,000.
  expect((await service.call("audit", { uids: [from, ...members] })).total).toBe(500_000);
});

test("a user who has asked for a human agent at the help desk gets his reply, also after the service was killed", async ({
  service,
}) => {
  const page = await (await service.person()).open("/userChat/private/100000016/x");
  const write = async (text: string) => {
    await page.getByPlaceholder("请输入内容...").fill(text);
    await page.getByRole("button", { name: "发送" }).click();
  };
  await write("人工");
  await expect(page.getByText(/我是客服小鹿/)).toBeVisible();
  await write("充值没到账");
  await expect(page.getByRole("img", { name: "已读" })).toHaveCount(2);
  // Both messages are marked as read by now, but the agent's reply is looked for after the
  // restart, so the conversation's state has to come from the stored data.
  killService();
  await restartService(service.ports);
  await service.call("live", { ms: 3000 });
  await expect(page.getByText("好的，我帮你看一下，请稍等。")).toBeVisible();
});

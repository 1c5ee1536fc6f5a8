import { test as journey } from "../im/phone";
import { expect } from "../journey";
import { seated } from "../room/seated";
import type { Ports } from "../service";
import { kill, killable, startAgain } from "./killable";

const test = journey.extend<object, { program: Ports }>(killable);

test("a service that is killed again and again loses nothing that it said", async ({ service, phone }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  const his = await phone(ben);
  const said: string[] = [];
  for (const round of [1, 2]) {
    const talk = async (speaker: number) => {
      for (let line = 0; ; line++) {
        const words = `${round} ${speaker} ${line}`;
        await service.call("message", { from: ann.uid, to: ben.uid, content: words });
        said.push(words);
      }
    };
    const talks = Promise.allSettled([1, 2, 3, 4].map(talk));
    await expect.poll(() => said.length).toBeGreaterThan(round * 50);
    kill();
    await talks;
    await startAgain(service.ports);
  }
  const heard = () =>
    his.evaluate(async (from) => {
      const messages = await quorin.Im.getHistoryMessages("private", `${from}`, 0, 10_000);
      return messages.map(({ content }) => `${content}`);
    }, ann.uid);
  await service.call("message", { from: ann.uid, to: ben.uid, content: "bye" });
  await expect.poll(async () => (await heard())[0]).toBe("bye");
  const all = await heard();
  expect(said.filter((words) => !all.includes(words))).toEqual([]);
  expect(new Set(all).size).toBe(all.length);
});

test("a room outlives its service, with those who sit there and what they said", async ({ service }) => {
  const { rid, guest, host, page } = await seated(service);
  await service.call("member", { rid, uid: guest.uid, act: "write", text: "你好呀" });
  await service.call("member", { rid, uid: host.uid, act: "opMic", op: "lockMic", position: 3 });
  const closed = page.getByRole("button", { name: "3号麦 已封闭" });
  await expect(closed).toBeVisible();
  kill();
  await startAgain(service.ports);

  // only a line that came back hears of this
  await expect(async () => {
    await service.call("member", { rid, uid: guest.uid, act: "write", text: "还在吗" });
  }).toPass();
  await expect(page.getByText("还在吗").first()).toBeVisible({ timeout: 15_000 });
  await expect(page.getByText("你好呀")).toHaveCount(1);
  await service.call("member", { rid, uid: host.uid, act: "opMic", op: "unlockMic", position: 3 });
  await expect(closed).toHaveCount(0);
  await expect(page.getByRole("button", { name: "2号麦" })).toContainText("阿哲");
});

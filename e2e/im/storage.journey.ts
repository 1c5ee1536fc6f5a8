/*
 * These browser tests put the client's stored data under stress: a worker that hangs, a full disk,
 * damaged files, a growing log and a failing write. Each one opens pages with `phone`, and changes
 * data through `quorin` in the page or through `service.call` as another user. It then interferes
 * with the files or the worker, and polls until a page shows the expected state. The polling
 * matters, because messages and writes arrive some time after the call that caused them.
 */
import type { Page } from "@playwright/test";
import { expect } from "../journey";
import { checkpointEveryWrite, speedUpWorker, test } from "./phone";

test("a new page waits for files that an older page, which hangs, still holds open", async ({ service, phone }) => {
  const ann = await service.person();
  const first = await phone(ann);
  await first.evaluate(() => quorin.LocalStorage.query("insert into music (id, name) values (1, '晚风')"));
  // Not awaited here, so the test goes on while the loop blocks the worker's thread for ten
  // seconds. A blocked worker handles no messages, so it cannot be asked to give its files up.
  const hanging = first.workers()[0]?.evaluate(() => {
    const end = Date.now() + 10_000;
    while (Date.now() < end);
  });
  // The same browser context means the same storage, so this page needs the very files that the
  // first page's worker holds.
  const second = await phone(ann, first.context());
  await expect.poll(() => second.evaluate(() => quorin.LocalStorage.query("select name from music"))).toEqual([{ name: "晚风" }]);
  // The evaluation rejects if its worker is ended before the loop is over, which is no failure
  // here.
  await hanging?.catch(() => {}); // waits until the hanging worker has ended
});

test("a phone that is full at the start still has its songs and pinned chats", async ({ service, phone }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  const page = await phone(ann);
  await service.call("message", { from: ben.uid, to: ann.uid, content: "在吗" });
  const state = () =>
    page.evaluate(async () => {
      const [conversation] = await quorin.Im.getConversationListByPage();
      return [await quorin.LocalStorage.query("select name from music"), conversation?.isTop];
    });
  // Waits until Ben's message has made a conversation. Without one the second value would be
  // undefined instead of false, and there would be nothing to pin.
  await expect.poll(state).toEqual([[], false]);
  await page.evaluate(async (other) => {
    await quorin.LocalStorage.query("insert into music (id, name) values (1, '晚风')");
    await quorin.Im.setConversationToTop("private", `${other}`, true);
  }, ben.uid);
  const disk = await page.context().newCDPSession(page);
  // One byte is less than the origin already uses, so after the reload the app has to open its
  // data without any room to grow.
  await disk.send("Storage.overrideQuotaForOrigin", { origin: service.address, quotaSize: 1 });
  await page.reload();
  await page.waitForFunction(() => globalThis.quorin);
  await expect.poll(state).toEqual([[{ name: "晚风" }], true]);
});

/** Damages three pages in the middle of the message database, and its log, which could repair them. */
const damage = (page: Page) =>
  page.evaluate(async () => {
    const device = await (await navigator.storage.getDirectory()).getDirectoryHandle(".device-1");
    // The files are told apart by their content: the path of the database file stands at the
    // start, up to a zero byte. Twenty bytes are enough for the 16 characters of
    // "/messages.db-wal" and its end.
    for await (const handle of (await device.getDirectoryHandle(".opaque")).values()) {
      const file = await (handle as FileSystemFileHandle).getFile();
      const [name] = (await file.slice(0, 20).text()).split("\0");
      if (!name?.startsWith("/messages.db")) continue;
      // Half the size of the database, rounded down to a multiple of 4096: 1,000,000 bytes give
      // 122 * 4096 = 499,712. The log is hit from byte 4096 on, which leaves the path at its start
      // readable.
      const position = name === "/messages.db" ? 4096 * Math.floor(file.size / 8192) : 4096;
      // Without `keepExistingData` the writer would start from an empty file, and everything
      // around the damaged part would be lost too.
      const writer = await (handle as FileSystemFileHandle).createWritable({ keepExistingData: true });
      await writer.write({ type: "write", position, data: new Uint8Array(3 * 4096).fill(7) });
      await writer.close();
    }
  });

test("when the message store is damaged, unsent messages and pinned chats survive, and the user is told", async ({
  service,
  phone,
  files,
}) => {
  const [ann, ben] = [await service.person(), await service.person()];
  const page = await phone(ann);
  await checkpointEveryWrite(page, files);
  const count = 60;
  // Each text has 4000 characters, so sixty of them make the database far larger than the 12,288
  // bytes that are overwritten later.
  const content = { type: "text", content: "在吗".repeat(2000) };
  for (let sent = 0; sent < count; sent++) await service.call("message", { from: ben.uid, to: ann.uid, content });
  const state = (page: Page) =>
    page.evaluate(async (other) => {
      const messages = await quorin.Im.getHistoryMessages("private", `${other}`, 0, 100);
      const [conversation] = await quorin.Im.getConversationListByPage();
      return [messages.length, messages[0]?.sentStatus, conversation?.unreadCount, conversation?.isTop];
    }, ben.uid);
  await expect.poll(() => state(page)).toEqual([count, "RECEIVED", count, false]);
  // The message below is written while the connection is cut, so that it is still waiting on the
  // phone when the store is damaged.
  await service.call("cut", { port: "api", ms: 2000 });
  await page.evaluate(async (other) => {
    await quorin.Im.setConversationToTop("private", `${other}`, true);
    await quorin.Im.sendMessage("private", `${other}`, quorin.text("断线时写的"));
  }, ben.uid);

  // Leaving the app ends the page's workers, which hold the files. The new address has the same
  // origin, so `damage` still reaches the same storage.
  await page.goto(`${service.address}/phoneauth`);
  await damage(page);
  const again = await phone(ann, page.context());
  // Ben's 60 messages and Ann's own make 61. Hers is expected first in the list, now as sent, and
  // the unread count stays at Ben's 60.
  await expect.poll(() => state(again)).toEqual([count + 1, "SENT", count, true]);
  await expect.poll(() => again.evaluate(() => quorin.happened)).toContain("damaged");
});

test("the database empties its log as soon as nothing more is written", async ({ service, phone, files }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  const page = await phone(ann);
  const logged = () =>
    page.evaluate(async () => {
      const device = await (await navigator.storage.getDirectory()).getDirectoryHandle(".device-1");
      let size = 0;
      for await (const handle of (await device.getDirectoryHandle(".opaque")).values()) {
        const file = await (handle as FileSystemFileHandle).getFile();
        if ((await file.slice(0, 20).text()).startsWith("/messages.db-wal")) size = file.size;
      }
      return size;
    });
  for (let sent = 0; sent < 50; sent++)
    await service.call("message", { from: ben.uid, to: ann.uid, content: "在吗".repeat(2000) });
  // Shows that the log has really grown. `logged` also returns 0 when it finds no log, so the
  // upper bound below would prove nothing alone.
  await expect.poll(logged).toBeGreaterThan(500_000);
  await speedUpWorker(page, files);
  await expect.poll(logged).toBeLessThan(100_000);
});

test("a picture arrives even if the sender's files fail once while it is sent", async ({ service, phone }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  const [hers, his] = [await phone(ann), await phone(ben)];
  const failOnce = () => {
    const files = Reflect.get(globalThis, "FileSystemSyncAccessHandle").prototype;
    const { write } = files;
    // Puts the real method back before it throws, so exactly one write fails and a second attempt
    // can succeed. The change is made on the prototype, so it also reaches handles that are
    // already open.
    files.write = () => {
      files.write = write;
      Reflect.set(globalThis, "hasFailed", true);
      throw new Error("A hiccup");
    };
  };
  const messenger = hers.workers().find((worker) => worker.url().includes("/im/worker")); // another one compresses pictures
  // Holds the upload until the fault is in place, so that the failing write is one that comes
  // after the picture has been requested to be sent.
  await hers.context().route(
    "**/im/media",
    async (route) => {
      await messenger?.evaluate(failOnce);
      await route.continue();
    },
    { times: 1 },
  );
  await hers.evaluate(async (to) => {
    const canvas = new OffscreenCanvas(100, 80);
    canvas.getContext("2d")?.fillRect(0, 0, 90, 70);
    await quorin.Im.sendImageMessage("private", `${to}`, quorin.text(""), await canvas.convertToBlob());
  }, ben.uid);
  const got = () => his.evaluate((from) => quorin.Im.getHistoryMessages("private", `${from}`), ann.uid);
  await expect.poll(got).toMatchObject([{ content: "[图片]" }]);
  // Without this check the test would also pass if the worker had written nothing after the fault
  // was set.
  await expect.poll(() => messenger?.evaluate(() => Reflect.get(globalThis, "hasFailed"))).toBe(true);
});

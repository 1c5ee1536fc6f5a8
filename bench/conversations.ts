/*
 * Fills one account with 5,000 conversations while its page is open, then measures that page
 * twice. First it reloads the page five times and times the tap on the chat tab; then it counts
 * frames while new messages arrive in the open list. Both parts use the same browser profile, so
 * the messages received during the filling are there at each reload.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type Browser, chromium } from "@playwright/test";
import { Service, startService } from "../e2e/service";
import { chromium as installed } from "../tools/chromium.mjs";
import { type Figure, measureResponsiveness, median } from "./figure";

const many = 5000;
const seconds = 6;

/**
 * A list of 5,000 conversations, with the processor slowed down four times:
 * how quickly it appears, and whether it stays smooth while messages come in.
 */
export default async (): Promise<Figure[]> => {
  const [program, ports] = await startService();
  // A normal browser profile, because a private window stores messages ten times as slowly.
  const folder = mkdtempSync(join(tmpdir(), "bench-"));
  const phone = { executablePath: installed() ?? "", viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };
  const browser = await chromium.launchPersistentContext(folder, { ...phone, serviceWorkers: "block" });
  const service = new Service(ports, browser.browser() as Browser);
  const me = await service.person();
  const page = browser.pages()[0] ?? (await browser.newPage());
  // The ticket signs this page in as the new person; the later rounds load the address without
  // one.
  await page.goto(`${service.address}/?as=${await service.call("ticket", { uid: me.uid })}`);
  const friends: number[] = [];
  const write = (from: number, content: string) => service.call("message", { from, to: me.uid, content });
  const befriend = async () => {
    // Twenty copies of this loop share the array. Each checks the length before it waits for a new
    // person, so up to 19 more than 5,000 can be added.
    while (friends.length < many) {
      const { uid } = await service.call("person", {});
      friends.push(uid);
      await service.call("relation", { uid: me.uid, act: "follow", to: uid });
      await write(uid, "今晚的月亮真好看");
    }
  };
  await Promise.all(Array.from({ length: 20 }, befriend));
  await page.waitForTimeout(3000);

  const slow = await page.context().newCDPSession(page);
  const openings: number[] = [];
  for (let round = 0; round < 5; round++) {
    // The page loads and settles at full speed, and is slowed down only for the tap.
    await slow.send("Emulation.setCPUThrottlingRate", { rate: 1 });
    await page.goto(service.address);
    await page.getByRole("tab", { name: "聊天" }).waitFor();
    await page.waitForTimeout(3000);
    await slow.send("Emulation.setCPUThrottlingRate", { rate: 4 });
    const opening = await page.getByRole("tab", { name: "聊天" }).evaluate(async (tab: HTMLElement) => {
      // a message sent in a frame's callback arrives right after that frame was drawn
      const { port1: hears, port2: tells } = new MessageChannel();
      const drawn = () =>
        new Promise((done) => {
          hears.onmessage = done;
          requestAnimationFrame(() => tells.postMessage(0));
        });
      const start = performance.now();
      tab.click();
      // Waits for at least one drawn frame, even if the tap puts the rows into the document at
      // once: the time should include their drawing.
      do await drawn();
      while (!document.querySelector("article time"));
      return performance.now() - start;
    });
    openings.push(opening);
  }

  let line = 0;
  // The index is read before the line is counted up: message 1 goes out from friend 0, message 2
  // from friend 37, message 3 from friend 74. As 37 and 5,000 share no divisor, all 5,000 have
  // their turn before one repeats, so the messages come from all over the list.
  const talk = setInterval(() => void write(friends[(line * 37) % many] ?? 0, `第${++line}条消息`), 50);
  await page.waitForTimeout(1000);
  const { frames, longest } = await measureResponsiveness(page, seconds);
  clearInterval(talk);
  await browser.close();
  // The browser uses this folder as its profile, so it has to be closed first.
  rmSync(folder, { recursive: true, force: true });
  program.kill("SIGKILL");
  return [
    { name: "5,000 conversations stand there after", value: median(openings), unit: "ms", limit: 100 },
    { name: "frames a second, 20 messages a second", value: frames / seconds, unit: "/s", min: 55 },
    { name: "the longest task meanwhile", value: longest, unit: "ms", limit: 50 },
  ];
};

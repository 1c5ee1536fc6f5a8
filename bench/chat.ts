import { type Browser, type BrowserContextOptions, chromium, type Page } from "@playwright/test";
import { waitUntilStill } from "../e2e/finger";
import { Service, startService } from "../e2e/service";
import { chromium as installed } from "../tools/chromium.mjs";
import { type Figure, median } from "./figure";

const messages = 100_000;
const name = "十年的老朋友";

interface Question {
  id: number;
  method?: string;
  argument: { oldestMessageId: number; count: number };
}
declare const asked: { worker: Worker; question: Question };

/** Records the page's latest request for older messages, so that `readBack` can repeat it. */
function listen() {
  const { postMessage } = Worker.prototype;
  Worker.prototype.postMessage = function ask(this: Worker, question: Question) {
    if (question.method === "getHistoryMessages") Object.assign(globalThis, { asked: { worker: this, question } });
    postMessage.call(this, question);
  };
}

/** Requests 100 more pages of older messages, without drawing them. Returns how long each took, in milliseconds. */
async function readBack() {
  const { worker, question } = asked;
  const { oldestMessageId, count } = question.argument;
  const times = [];
  for (let page = 1; page <= 100; page++) {
    const id = question.id + 1_000_000 + page;
    const start = performance.now();
    await new Promise<void>((done) => {
      const life = new AbortController();
      const handleMessage = ({ data }: MessageEvent<{ id?: number }>) => {
        if (data.id !== id) return;
        life.abort();
        done();
      };
      worker.addEventListener("message", handleMessage, { signal: life.signal });
      worker.postMessage({
        ...question,
        id,
        argument: { ...question.argument, oldestMessageId: oldestMessageId - page * count },
      });
    });
    times.push(performance.now() - start);
  }
  return times;
}

/** Opens the chat by a tap, and leaves it again. Returns how long its first rows took to appear, in milliseconds. */
async function visit(page: Page) {
  const ms = await page.evaluate(async (name) => {
    const frame = () => new Promise(requestAnimationFrame);
    const row = [...document.querySelectorAll("article")].find(({ textContent }) => textContent?.includes(name));
    const tap = row?.querySelector("button");
    const start = performance.now();
    tap?.click();
    while (!document.querySelector("[data-own]")) {
      if (performance.now() - start > 5000) throw new Error(`No chat after the tap on ${tap?.outerHTML.slice(0, 200)}`);
      await frame();
    }
    await frame();
    return performance.now() - start;
  }, name);
  await page.waitForTimeout(500);
  await page.keyboard.press("Escape");
  await page.locator("[data-own]").first().waitFor({ state: "detached" });
  await page.waitForTimeout(300);
  return ms;
}

/** A chat with very many messages: it should open quickly, and incoming messages should not delay typing. */
export default async (): Promise<Figure[]> => {
  const [program, ports] = await startService();
  const executablePath = installed() ?? "";
  // a normal browser profile: the private windows of other tests store files far more slowly
  const newContext = (options: BrowserContextOptions) => chromium.launchPersistentContext("", { executablePath, ...options });
  const service = new Service(ports, { newContext } as Browser);
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const say = (text: string) => service.call("message", { from: ben.uid, to: ann.uid, content: text });
  await say("第一句");
  const page = await ann.open();
  await page.getByRole("tab", { name: "聊天" }).click();
  await page.getByText("第一句").waitFor();
  const home = page.url();
  await page.goto("about:blank"); // offline, so that the device receives all messages at once later
  for (let line = 0; line < messages; line += 100) {
    await Promise.all(Array.from({ length: 100 }, (_, at) => say(`${line + at} ${"今晚的月亮真好看".repeat((at % 4) + 1)}`)));
  }
  await say("最后一句");
  await page.addInitScript(listen);
  const back = performance.now();
  await page.goto(home);
  await page.getByRole("tab", { name: "聊天" }).click();
  await page.getByText("最后一句").waitFor({ timeout: 600_000 });
  const caughtUp = (performance.now() - back) / 1000;
  page.setDefaultTimeout(10_000);
  await visit(page); // the first visit loads the code, so it is not measured
  const times = [];
  for (let round = 0; round < 7; round++) times.push(await visit(page));

  await page.getByRole("button", { name }).first().click();
  await page.locator("[data-own]").last().hover();
  for (let turn = 0; turn < 20; turn++) {
    await page.mouse.wheel(0, -2000);
    await page.waitForTimeout(50);
  }
  await page.waitForTimeout(500);
  const older = await page.evaluate(readBack);
  await page.keyboard.press("Escape");
  await page.getByRole("button", { name }).first().click();
  await waitUntilStill(page); // or else the field of the closing page could be found
  const field = page.getByPlaceholder("请输入内容...");
  await field.click();
  const devtools = await page.context().newCDPSession(page);
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  let line = 0;
  const talk = setInterval(() => void say(`${++line} ${"在吗".repeat((line % 9) + 1)}`), 50);
  await page.waitForTimeout(1000);
  await page.evaluate(() => {
    const keys: number[] = [];
    Object.assign(globalThis, { keys });
    new PerformanceObserver((list) => {
      for (const { name, duration } of list.getEntries()) if (name === "keydown") keys.push(duration);
    }).observe({ type: "event", durationThreshold: 16 } as PerformanceObserverInit);
  });
  const typed = 60;
  // Types letters, because Playwright types Chinese text without key events.
  await field.pressSequentially("a".repeat(typed), { delay: 90, timeout: 60_000 });
  clearInterval(talk);
  await page.waitForTimeout(300);
  const slow = await page.evaluate(() => (globalThis as unknown as { keys: number[] }).keys);
  if ((await field.inputValue()).length !== typed) throw new Error("Not all letters have come");
  // Counts missing events as 16 ms, because the browser reports no faster ones.
  const late = [...slow, ...Array<number>(Math.max(0, typed - slow.length)).fill(16)];
  await service.closePages();
  program.kill("SIGKILL");
  return [
    { name: "from the tap to a chat of 100,000 messages", value: median(times), unit: "ms", limit: 100 },
    { name: "its next page out of the phone's storage", value: median(older), unit: "ms", limit: 5 },
    { name: "until a device that was away has them all", value: caughtUp, unit: "s" },
    { name: "a key until its letter is seen, 20 messages a second", value: median(late), unit: "ms", limit: 50 },
    { name: "the slowest of them", value: Math.max(...late), unit: "ms" },
  ];
};

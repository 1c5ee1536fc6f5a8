import { chromium, type Page } from "@playwright/test";
import { Service, startService } from "../e2e/service";
import type { ChatRoomData as Session } from "../src/features/room/session/ChatRoomData";
import type { PageStack } from "../src/toolkit/PageStack";
import { chromium as installed } from "../tools/chromium.mjs";
import { type Figure, median } from "./figure";

declare const stack: PageStack;
declare const ChatRoomData: typeof Session;

/** Opens a room's page as a tap does, and leaves when the voice is there. Milliseconds until the seats stood there. */
const visit = (page: Page, rid: number) =>
  page.evaluate(async (rid) => {
    const seats = () => document.querySelectorAll("main:last-of-type [data-speaks]").length;
    const frame = () => new Promise(requestAnimationFrame);
    const start = performance.now();
    stack.open("/room", { rid });
    while (!seats()) await frame();
    const ms = performance.now() - start;
    while (!ChatRoomData.instance?.voice.joined) await frame();
    ChatRoomData.instance.dispose(); // a closed page alone would leave the visit in its small window
    while (seats()) await frame();
    return ms;
  }, rid);

export default async (): Promise<Figure[]> => {
  const [program, ports] = await startService(".", "--dev");
  const browser = await chromium.launch({ executablePath: installed() ?? "" });
  const service = new Service(ports, browser);
  const host = await service.person();
  const { rid } = await service.call("room", { owner: host.uid });
  const page = await (await service.person()).open();
  // development mode serves each file by itself, so these are the page's own
  const reach = ["toolkit/stack", "features/room/session/ChatRoomData"].map((file) => `import("/src/${file}.ts")`);
  await page.evaluate(`Promise.all([${reach}]).then((modules) => void Object.assign(globalThis, ...modules))`);
  const memory = await page.context().newCDPSession(page);
  const used = async () => {
    await memory.send("HeapProfiler.collectGarbage");
    return (await memory.send("Runtime.getHeapUsage")).usedSize / 1e6;
  };
  const visits = async (count: number) => {
    const times = [];
    for (let round = 0; round < count; round++) times.push(await visit(page, rid));
    return median(times);
  };
  await visits(10); // what is loaded once does not count
  const before = await used();
  const ms = await visits(100);
  const grown = (await used()) - before;
  await browser.close();
  program.kill("SIGKILL");
  return [
    { name: "from the tap to the seats", value: ms, unit: "ms", limit: 300 },
    { name: "memory that a hundred visits leave behind", value: grown, unit: "MB", limit: 1 },
  ];
};

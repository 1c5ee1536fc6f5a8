/*
 * Measures how soon the start page shows its tabs on a slow phone and a slow line. It drives a
 * browser directly over its debugging socket, and the page is loaded through a proxy that delays
 * and counts the traffic. Seven fresh phones give the first start. Another phone is then kept: it
 * starts again five times from its cache, and one last time after the line is cut and the service
 * has ended, so this order matters.
 */
import { spawn } from "node:child_process";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { createInterface } from "node:readline";
import { WebSocket } from "ws";
import { Service, startService } from "../e2e/service";
import { chromium } from "../tools/chromium.mjs";
import { type Figure, median } from "./figure";
import { startSlowProxy } from "./tools/startSlowProxy";
import { waitForCachedBuild } from "./tools/waitForCachedBuild";

/**
 * 200 bytes in a millisecond are 200 KB, or 1.6 megabits, a second.
 */
const fast3G = { opening: 0, delay: 150, bytesPerMs: 200 };

/** Starts a browser without Playwright, whose recording of requests makes it parse the script twice. */
async function startBrowser() {
  const folder = mkdtempSync(join(tmpdir(), "bench-"));
  // With port 0 the browser picks a free port itself and prints the address of its socket, which
  // is read below.
  const flags = ["--headless=new", "--no-sandbox", "--no-first-run", "--remote-debugging-port=0", `--user-data-dir=${folder}`];
  const program = spawn(chromium() ?? "", [...flags, "--window-size=390,844", "about:blank"], {
    stdio: ["ignore", "ignore", "pipe"],
    detached: true, // on some systems a script starts the browser, so the whole process group is ended
  });
  const close = () => {
    // Without this, the listener for the end of the benchmark would try to end the same browser
    // again.
    process.off("exit", close);
    // The browser writes to its profile until it has ended, so the folder is removed only then.
    program.once("exit", () => rmSync(folder, { recursive: true, force: true, maxRetries: 5 }));
    // A negative number addresses the process group, which the browser leads because it was
    // started detached.
    process.kill(-(program.pid ?? 0));
  };
  process.once("exit", close);
  let address = "";
  for await (const line of createInterface({ input: program.stderr })) {
    address = /ws:\S+/.exec(line)?.[0] ?? "";
    if (address) break;
  }
  // Leaving the loop above pauses the stream. It has to flow on, or else the browser could block
  // once the pipe is full of its messages.
  program.stderr.resume();
  const socket = new WebSocket(address);
  await new Promise((open) => socket.once("open", open));
  // The commands that wait for an answer, by their number. Answers may come in another order than
  // the commands, and events without a number find nothing here.
  const waiting = new Map<number, (result: never) => void>();
  let count = 0;
  socket.on("message", (data) => {
    const { id, result, error } = JSON.parse(`${data}`);
    // A failed command is printed, and its promise resolves without a result.
    if (error) console.error(error.message);
    waiting.get(id)?.(result as never);
  });
  const send = <Result>(method: string, params: object, sessionId?: string) =>
    new Promise<Result>((done) => {
      // Registered before it is sent; the same number goes into the message below.
      waiting.set(++count, done);
      socket.send(JSON.stringify({ id: count, method, params, sessionId }));
    });
  return { send, close };
}

/** Runs in the page: returns when its tabs were drawn, and the size of the files that were loaded for them. */
const watch = `new Promise((done) => {
  const look = () => {
    if (!document.querySelector("[role=tab]")) return requestAnimationFrame(look);
    requestAnimationFrame(() => {
      const files = performance.getEntriesByType("resource").filter(({ name }) => /\\.(js|css)$/.test(name));
      done({ ms: performance.now(), bytes: files.reduce((sum, file) => sum + file.encodedBodySize, 0) });
    });
  };
  look();
})`;

type Browser = Awaited<ReturnType<typeof startBrowser>>;

/** A mid-range phone with an empty cache. */
async function newPhone({ send }: Browser) {
  // A context of its own gives each phone separate storage and cache, which go away when it is
  // closed.
  const { browserContextId } = await send<{ browserContextId: string }>("Target.createBrowserContext", {});
  const { targetId } = await send<{ targetId: string }>("Target.createTarget", { url: "about:blank", browserContextId });
  // Flattened sessions share the one socket, and the session's id in a command selects the page.
  const { sessionId } = await send<{ sessionId: string }>("Target.attachToTarget", { targetId, flatten: true });
  await send("Emulation.setCPUThrottlingRate", { rate: 4 }, sessionId);
  const run = async <Value>(expression: string) => {
    // Waits for the promise of the expression and returns its value as plain data, not as a
    // reference to an object in the page.
    const how = { expression, awaitPromise: true, returnByValue: true };
    return (await send<{ result: { value: Value } }>("Runtime.evaluate", how, sessionId)).result.value;
  };
  const start = async (url: string) => {
    await send("Page.navigate", { url }, sessionId);
    // The page reads its own clock, which starts with the navigation, so the time that the
    // commands take on the socket does not distort the result.
    return run<{ ms: number; bytes: number }>(watch);
  };
  return { run, start, close: () => send("Target.disposeBrowserContext", { browserContextId }) };
}

export default async (): Promise<Figure[]> => {
  const [service, ports] = await startService();
  const world = new Service(ports, {} as never); // no browser, because this service opens no pages
  // Thirty rooms with their owners inside, so that the service has something to list.
  for (let room = 0; room < 30; room++) {
    const { uid } = await world.person({ simulated: true });
    const { rid } = await world.call("room", { owner: uid, name: "五排上分，缺辅助", type: "king" });
    await world.call("member", { rid, uid, act: "enter" });
  }
  const line = await startSlowProxy(ports.api, fast3G);
  const browser = await startBrowser();
  const url = `http://api.quorin.localhost:${line.port}/`;
  const visits = [];
  for (let round = 0; round < 7; round++) {
    const phone = await newPhone(browser);
    visits.push(await phone.start(url));
    await phone.close();
  }
  const phone = await newPhone(browser);
  await phone.start(url);
  // Later starts should find the build in the cache, so the measurement waits until it is stored.
  await phone.run(waitForCachedBuild);
  const again = [];
  for (let round = 0; round < 5; round++) {
    // The proxy's count only grows, so the difference is what this start fetched until the tabs
    // were drawn: from 1,250,000 to 1,258,000 bytes is 8 KB.
    const before = line.bytes;
    await phone.start(url);
    again.push((line.bytes - before) / 1000);
  }
  // From here on, the page can only come from what this phone has stored.
  line.cut();
  service.kill();
  const { ms } = await phone.start(url);
  browser.close();
  return [
    { name: "script and style, compressed", value: median(visits.map(({ bytes }) => bytes / 1000)), unit: "KB" },
    {
      name: "usable, fast 3G and a four times slower processor",
      value: median(visits.map(({ ms }) => ms / 1000)),
      unit: "s",
      limit: 1.5,
      waits: 1,
    },
    { name: "all that a second start fetches until then", value: median(again), unit: "KB", limit: 10 },
    { name: "usable without a line", value: ms / 1000, unit: "s", limit: 1.5 },
  ];
};

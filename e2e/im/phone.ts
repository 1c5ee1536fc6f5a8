import type { Browser, BrowserContext, Page } from "@playwright/test";
import { build, type Rolldown } from "vite";
import { expect, test as journey, type Person } from "../journey";
import { collectedErrors } from "../service";
import type { Quorin } from "./page/main";

declare global {
  /** The services that the page of these journeys offers. */
  var quorin: Quorin;
}

type Files = Map<string, string | Buffer>;
const types: Record<string, string> = { js: "text/javascript", wasm: "application/wasm" };

interface Phones {
  files: Files;
  /** Opens a page on a new phone, or another page on the phone with this `context`. */
  phone: (person: Person, context?: BrowserContext) => Promise<Page>;
}

async function buildPage(): Promise<Files> {
  const built = await build({
    configFile: "vite.config.ts",
    root: "e2e/im/page",
    mode: "standalone",
    logLevel: "warn",
    build: { write: false, emptyOutDir: false, assetsDir: "im" },
  });
  const { output } = built as Rolldown.RolldownOutput;
  return new Map(output.map((file) => [`/${file.fileName}`, file.type === "chunk" ? file.code : Buffer.from(file.source)]));
}
let built: Promise<Files> | undefined;

/** Tests the app's messaging services without its screens. Each person's phone calls them as a screen would. */
export const test = journey.extend<Phones>({
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names out of it
  files: async ({}, use) => {
    built ??= buildPage();
    await use(await built);
  },
  phone: async ({ service, browser, files }, use) => {
    const contexts = new Set<BrowserContext>();
    await use(async (person, context) => {
      const own = context ?? (await newPhone(browser, service.address, files));
      const device = `phone ${[...contexts.add(own)].indexOf(own)}`;
      const page = await own.newPage();
      page.on("pageerror", (error) => collectedErrors.push(error.stack));
      const ticket = await service.call("ticket", { uid: person.uid, device });
      await page.goto(`${service.address}/test?as=${ticket}`);
      await page.waitForFunction(() => globalThis.quorin?.happened.some((line) => line.startsWith("im.conn.changed")));
      return page;
    });
    for (const context of contexts) await context.close();
  },
});

/** Writes each change to the database file at once, not only to its log, so that damage to the file has an effect. */
export const checkpointEveryWrite = (page: Page, files: Files) =>
  changeWorker(page, files, "wal_autocheckpoint = 4000", "wal_autocheckpoint = 1");

/** Makes the worker do every second what it does every minute. */
export const speedUpWorker = (page: Page, files: Files) =>
  changeWorker(page, files, "setInterval(", "((act, ms, ...args) => setInterval(act, ms / 60, ...args))(");

/** Replaces a text in the worker's built code. Fails if it is not there, or else the journey would test nothing. */
export async function changeWorker(page: Page, files: Files, text: string, by: string) {
  const [path, code] = [...files].find(([path]) => /^\/im\/worker.*\.js$/.test(path)) ?? [];
  expect(`${code}`).toContain(text);
  const body = `${code}`.replaceAll(text, by);
  await page.context().route(`**${path}`, (route) => route.fulfill({ contentType: "text/javascript", body }));
  await page.reload();
  await page.waitForFunction(() => globalThis.quorin?.happened.some((line) => line.startsWith("im.conn.changed")));
}

async function newPhone(browser: Browser, address: string, files: Files) {
  // A page made by a test counts as a foreign one, which needs permission to reach this machine.
  const context = await browser.newContext({ permissions: ["microphone", "local-network-access"] });
  await context.route(`${address}/im/*.*`, (route) => {
    const { pathname } = new URL(route.request().url());
    return route.fulfill({ contentType: types[pathname.split(".").at(-1) ?? ""] ?? "", body: files.get(pathname) ?? "" });
  });
  await context.route(`${address}/test?*`, async (route) => {
    const { host } = new URL(address);
    const url = route.request().url().replace("api.quorin.localhost", "127.0.0.1"); // Node.js cannot resolve the name
    const page = await (await route.fetch({ url, headers: { host } })).text(); // the service writes the ports and the account into this page
    const start = /<script[^>]*id="start">.*?<\/script>/s.exec(page)?.[0] ?? "";
    return route.fulfill({ contentType: "text/html", body: `${files.get("/index.html")}`.replace("<!--start-->", start) });
  });
  return context;
}

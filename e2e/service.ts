import { type ChildProcess, spawn } from "node:child_process";
import { createHash } from "node:crypto";
import { resolve } from "node:path";
import { createInterface } from "node:readline";
import type { Browser, BrowserContextOptions, Page } from "@playwright/test";
import type { Commands } from "../service/server/control";
import type { Account } from "../service/world/accounts";
import { leaveSettled } from "./settled";
import { tapLikeThumbs } from "./thumb";

export type Ports = Record<"api" | "log" | "room" | "app", number>;

/** What pages and services of this worker had to say. Some journeys want a crash, so it is printed only if they fail. */
export const complaints: unknown[] = [];

/** Each time on a line of its own: a busy worker hears too late that the service has ended one that was idle. */
export const fetchFrom = ({ api }: Ports, path: string, options?: RequestInit) =>
  fetch(`http://127.0.0.1:${api}/${path}`, { ...options, headers: { connection: "close" } });

/** A copy of the local service with ports of its own. Its simulated people sleep until a journey calls them. */
export class Service {
  readonly #pages: Page[] = [];
  /** A journey has moved its clock. */
  hasOtherTime = false;
  /** Each page is in an app out of Apple's store. */
  isIphone = false;

  constructor(
    readonly ports: Ports,
    readonly browser: Browser,
    readonly address = `http://api.quorin.localhost:${ports.api}`,
  ) {}

  /** Does something in the service's world, as its control page does. */
  async call<Name extends keyof Commands>(name: Name, args: Parameters<Commands[Name]>[0]): Promise<ReturnType<Commands[Name]>> {
    this.hasOtherTime ||= name === "clock" || name === "live";
    const body = JSON.stringify(args ?? {});
    const answer = await fetchFrom(this.ports, `control/${name}`, { method: "POST", body });
    if (!answer.ok) throw new Error(`${name}: ${answer.status} ${await answer.text()}`);
    return (await answer.json()).gives;
  }

  /** Somebody new, who can open pages. With a second number nobody is asked for one at the start. */
  async person(facts: Partial<Account> = {}): Promise<Person> {
    return new Person(this, await this.call("person", { safeMobile: "13900000000", ...facts }));
  }

  /** A phone of its own. Nobody is logged in. */
  async guest(path = "/", options: BrowserContextOptions = {}): Promise<Page> {
    const context = await this.browser.newContext({
      viewport: { width: 390, height: 844 },
      deviceScaleFactor: 2,
      hasTouch: true,
      isMobile: true,
      locale: "zh-CN",
      permissions: ["microphone", "clipboard-read", "clipboard-write"],
      serviceWorkers: "block",
      reducedMotion: path.includes("gallery") ? "no-preference" : "reduce", // each tap waits until all stands still
      ...options,
    });
    const page = await context.newPage();
    if (this.isIphone) openAsIphone(page);
    await tapLikeThumbs(page);
    // what is only told to those who cannot see the screen stands on it a second time
    const getByText = page.getByText.bind(page);
    page.getByText = (...what) => getByText(...what).and(page.locator(":not([data-told])"));
    this.#pages.push(page);
    page.on("pageerror", (error) => complaints.push(error.stack));
    await page.goto(this.address + path);
    if (path.includes("?gallery")) await page.waitForFunction(() => "gallery" in globalThis);
    leaveSettled(page);
    return page;
  }

  async closePages() {
    await Promise.all(this.#pages.splice(0).map((page) => page.context().close()));
  }
}

/** As such an app opens each address. */
function openAsIphone(page: Page) {
  const goto = page.goto.bind(page);
  page.goto = (url, options) => goto(`${url}${url.includes("?") ? "&" : "?"}platform=ios`, options);
}

export class Person {
  constructor(
    readonly service: Service,
    readonly account: Account,
  ) {}

  get uid() {
    return this.account.uid;
  }

  /** The app on this person's phone, logged in. */
  async open(path = "/", options: BrowserContextOptions = {}): Promise<Page> {
    const ticket = await this.service.call("ticket", { uid: this.uid });
    return this.service.guest(`${path}${path.includes("?") ? "&" : "?"}as=${ticket}`, options);
  }
}

/** The question for consent at a first start would cover what a journey taps. Whoever opens a page with `?platform=ios` plays an app. */
export async function agree(ports: Ports) {
  const page = await fetchFrom(ports, "pc./help/protocol");
  const settings = {
    "userlicense.md5": createHash("md5")
      .update(await page.text())
      .digest("hex"),
    "phone.app": "played",
  };
  await fetchFrom(ports, "control/preset", { method: "POST", body: JSON.stringify(settings) });
}

/** The client and the service as they were built for these tests. */
export const programs = process.env.QUORIN_PROGRAMS || "dist";

/** Starts a copy of its own, out of the builds in `folder`. */
export async function startService(folder = ".", ...options: string[]): Promise<[ChildProcess, Ports]> {
  const main = resolve(folder, folder === "." ? programs : "dist", "service/main.js");
  const program = spawn(process.execPath, [main, "--free", ...options], { cwd: folder, stdio: "pipe" });
  let isTaken = false;
  program.stderr.on("data", (text) => {
    complaints.push(`${text}`);
    isTaken ||= /^Port \d+ is taken/m.test(`${text}`);
  });
  const end = () => program.kill("SIGKILL");
  process.once("exit", end);
  program.once("exit", () => process.off("exit", end));
  for await (const line of createInterface({ input: program.stdout })) {
    if (!line.startsWith("{")) continue;
    program.stdout.resume(); // what nobody reads would stop it one day
    const ports: Ports = JSON.parse(line);
    await agree(ports);
    return [program, ports];
  }
  await new Promise((done) => setTimeout(done, 500));
  if (isTaken) return startService(folder, ...options); // somebody's connection got the port of a killed one, and gives it back
  throw new Error(`The local service did not start\n${complaints.join("\n")}`);
}

import { type ChildProcess, spawn } from "node:child_process";
import { createHash } from "node:crypto";
import { resolve } from "node:path";
import { createInterface } from "node:readline";
import type { Browser, BrowserContextOptions, Page } from "@playwright/test";
import type { Commands } from "../service/server/control";
import type { Account } from "../service/world/accounts";
import { settleBeforeNavigation } from "./settled";
import { tapLikeThumbs } from "./thumb";

export type Ports = Record<"api" | "log" | "room" | "app", number>;

/** Errors of this worker's pages and services. Printed only if a journey fails, because some journeys cause them. */
export const collectedErrors: unknown[] = [];

/** Opens a new connection each time, because a busy worker learns too late that the service has closed an idle one. */
export const fetchFrom = ({ api }: Ports, path: string, options?: RequestInit) =>
  fetch(`http://127.0.0.1:${api}/${path}`, { ...options, headers: { connection: "close" } });

/** A copy of the local service with ports of its own. Its simulated people sleep until a journey calls them. */
export class Service {
  readonly #pages: Page[] = [];
  /** Whether a journey has changed the service's clock. */
  hasOtherTime = false;
  /** Whether pages open as in the iPhone app. */
  isIphone = false;

  constructor(
    readonly ports: Ports,
    readonly browser: Browser,
    readonly address = `http://api.quorin.localhost:${ports.api}`,
  ) {}

  /** Runs a command in the service's world, as its control page does. */
  async call<Name extends keyof Commands>(name: Name, args: Parameters<Commands[Name]>[0]): Promise<ReturnType<Commands[Name]>> {
    this.hasOtherTime ||= name === "clock" || name === "live";
    const body = JSON.stringify(args ?? {});
    const answer = await fetchFrom(this.ports, `control/${name}`, { method: "POST", body });
    if (!answer.ok) throw new Error(`${name}: ${answer.status} ${await answer.text()}`);
    return (await answer.json()).gives;
  }

  /** Creates a person who can open pages. The safe number is set, or else the app would ask for one at its start. */
  async person(facts: Partial<Account> = {}): Promise<Person> {
    return new Person(this, await this.call("person", { safeMobile: "13900000000", ...facts }));
  }

  /** Opens the app on a phone of its own, without a login. */
  async guest(path = "/", options: BrowserContextOptions = {}): Promise<Page> {
    const context = await this.browser.newContext({
      viewport: { width: 390, height: 844 },
      deviceScaleFactor: 2,
      hasTouch: true,
      isMobile: true,
      locale: "zh-CN",
      permissions: ["microphone", "clipboard-read", "clipboard-write"],
      serviceWorkers: "block",
      reducedMotion: path.includes("gallery") ? "no-preference" : "reduce", // no animations, as each tap waits for their end
      ...options,
    });
    const page = await context.newPage();
    if (this.isIphone) openAsIphone(page);
    await tapLikeThumbs(page);
    // Leaves out the texts for screen readers, which repeat what is on the screen.
    const getByText = page.getByText.bind(page);
    page.getByText = (...what) => getByText(...what).and(page.locator(":not([data-told])"));
    this.#pages.push(page);
    page.on("pageerror", (error) => collectedErrors.push(error.stack));
    await page.goto(this.address + path);
    if (path.includes("?gallery")) await page.waitForFunction(() => "gallery" in globalThis);
    settleBeforeNavigation(page);
    return page;
  }

  async closePages() {
    await Promise.all(this.#pages.splice(0).map((page) => page.context().close()));
  }
}

/** Adds `platform=ios` to each address, as the app from Apple's store does. */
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

  /** Opens the app on a phone of this person, who is logged in. */
  async open(path = "/", options: BrowserContextOptions = {}): Promise<Page> {
    const ticket = await this.service.call("ticket", { uid: this.uid });
    return this.service.guest(`${path}${path.includes("?") ? "&" : "?"}as=${ticket}`, options);
  }
}

/**
 * Lets all new phones start with the agreement accepted, as its dialog would cover the page. The setting
 * "phone.app" allows addresses with `?platform=ios`.
 */
export async function acceptAgreement(ports: Ports) {
  const page = await fetchFrom(ports, "pc./help/protocol");
  const settings = {
    "userlicense.md5": createHash("md5")
      .update(await page.text())
      .digest("hex"),
    "phone.app": "played",
  };
  await fetchFrom(ports, "control/preset", { method: "POST", body: JSON.stringify(settings) });
}

/** The folder of the client and the service that were built for these tests. */
export const programFolder = process.env.QUORIN_PROGRAMS || "dist";

/** Starts a copy of the service from the builds in `folder`. */
export async function startService(folder = ".", ...options: string[]): Promise<[ChildProcess, Ports]> {
  const main = resolve(folder, folder === "." ? programFolder : "dist", "service/main.js");
  const program = spawn(process.execPath, [main, "--free", ...options], { cwd: folder, stdio: "pipe" });
  let isTaken = false;
  program.stderr.on("data", (text) => {
    collectedErrors.push(`${text}`);
    isTaken ||= /^Port \d+ is taken/m.test(`${text}`);
  });
  const end = () => program.kill("SIGKILL");
  process.once("exit", end);
  program.once("exit", () => process.off("exit", end));
  for await (const line of createInterface({ input: program.stdout })) {
    if (!line.startsWith("{")) continue;
    program.stdout.resume(); // an unread pipe would block the service once it is full
    const ports: Ports = JSON.parse(line);
    await acceptAgreement(ports);
    return [program, ports];
  }
  await new Promise((done) => setTimeout(done, 500));
  if (isTaken) return startService(folder, ...options); // a connection took the killed service's port for a moment
  throw new Error(`The local service did not start\n${collectedErrors.join("\n")}`);
}

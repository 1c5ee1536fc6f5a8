import { type ChildProcess, spawn } from "node:child_process";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { createInterface } from "node:readline";
import { WebSocket } from "ws";
import { WebDriverBrowser } from "./WebDriverBrowser";

const preferences = {
  "media.navigator.streams.fake": true,
  "media.navigator.permission.disabled": true,
  "media.autoplay.default": 0,
  "browser.shell.checkDefaultBrowser": false,
  "datareporting.policy.dataSubmissionEnabled": false,
};

/** Drives Firefox over WebDriver BiDi. */
export class Firefox extends WebDriverBrowser {
  #context = "";
  #count = 0;
  readonly #waiting = new Map<number, { done(result: Result): void; fail(error: Error): void }>();

  private constructor(
    readonly program: ChildProcess,
    readonly profile: string,
    readonly line: WebSocket,
  ) {
    super();
    line.on("message", (data) => {
      const { id, result, error, message } = JSON.parse(`${data}`);
      const asker = this.#waiting.get(id);
      this.#waiting.delete(id);
      if (error) asker?.fail(new Error(`${error}: ${message}`));
      else asker?.done(result);
    });
  }

  static async start(program: string): Promise<Firefox> {
    const profile = mkdtempSync(join(tmpdir(), "firefox-"));
    const lines = Object.entries(preferences).map(([name, value]) => `user_pref("${name}", ${value});`);
    writeFileSync(join(profile, "user.js"), lines.join("\n"));
    const options = [
      "--headless",
      "--remote-debugging-port=0",
      "--no-remote",
      "--profile",
      profile,
      "--width=500",
      "--height=900",
    ];
    const child = spawn(program, options, { stdio: ["ignore", "ignore", "pipe"], env: { ...process.env, HOME: profile } });
    process.once("exit", () => child.kill("SIGKILL"));
    for await (const text of createInterface({ input: child.stderr })) {
      const address = /WebDriver BiDi listening on (ws:\S+)/.exec(text)?.[1];
      if (!address) continue;
      child.stderr.resume(); // an unread pipe would block Firefox once it is full
      const line = new WebSocket(`${address}/session`);
      await new Promise((opened, failed) => line.once("open", opened).once("error", failed));
      const firefox = new Firefox(child, profile, line);
      await firefox.#ask("session.new", { capabilities: {} });
      const { contexts } = await firefox.#ask("browsingContext.getTree", {});
      firefox.#context = contexts?.[0]?.context ?? "";
      await firefox.#ask("browsingContext.setViewport", { context: firefox.#context, viewport: { width: 390, height: 844 } });
      return firefox;
    }
    throw new Error("Firefox did not start");
  }

  #ask(method: string, params: object): Promise<Result> {
    const id = ++this.#count;
    this.line.send(JSON.stringify({ id, method, params }));
    return new Promise((done, fail) => this.#waiting.set(id, { done, fail }));
  }

  open = (url: string) => this.#ask("browsingContext.navigate", { context: this.#context, url, wait: "complete" });

  async value(expression: string) {
    const target = { context: this.#context };
    return (await this.#ask("script.evaluate", { expression, target, awaitPromise: true })).result?.value;
  }

  protected act = (actions: object[]) => this.#ask("input.performActions", { context: this.#context, actions });

  close() {
    this.line.terminate();
    this.program.once("exit", () => rmSync(this.profile, { recursive: true, force: true }));
    this.program.kill("SIGKILL");
  }
}

interface Result {
  contexts?: { context: string }[];
  result?: { value?: unknown };
}

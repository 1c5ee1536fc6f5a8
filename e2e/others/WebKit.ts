import { type ChildProcess, spawn } from "node:child_process";
import { createServer } from "node:net";
import { WebDriverBrowser } from "./WebDriverBrowser";

async function freePort() {
  const server = createServer().listen(0, "127.0.0.1");
  await new Promise((listens) => server.once("listening", listens));
  const { port } = server.address() as { port: number };
  await new Promise((closed) => server.close(closed));
  return port;
}

/** Drives WebKit over WebDriver, on a virtual screen. */
export class WebKit extends WebDriverBrowser {
  #session = "";

  private constructor(
    readonly program: ChildProcess,
    readonly address: string,
  ) {
    super();
  }

  static async start(program: string): Promise<WebKit> {
    const port = await freePort();
    const screen = ["-a", "-s", "-screen 0 600x900x24"];
    const child = spawn("xvfb-run", [...screen, program, `--port=${port}`], { stdio: "ignore", detached: true });
    const webkit = new WebKit(child, `http://127.0.0.1:${port}/session`);
    process.once("exit", () => webkit.close());
    for (let tries = 0; !webkit.#session; tries++) {
      const capabilities = { alwaysMatch: {} };
      const answer = await webkit.#ask("", { capabilities }).catch((error) => {
        if (tries === 40) throw error;
        return new Promise<undefined>((again) => setTimeout(again, 250)); // the driver is still starting
      });
      webkit.#session = (answer as { sessionId?: string } | undefined)?.sessionId ?? "";
    }
    await webkit.#ask("/window/rect", { width: 450, height: 900 });
    return webkit;
  }

  async #ask(path: string, body: object): Promise<unknown> {
    const url = `${this.address}${this.#session && `/${this.#session}`}${path}`;
    const answer = await fetch(url, { method: "POST", body: JSON.stringify(body), signal: AbortSignal.timeout(30_000) });
    const { value } = (await answer.json()) as { value: { error?: string; message?: string } | null };
    if (!answer.ok) throw new Error(`${value?.error}: ${value?.message}`);
    return value;
  }

  open = (url: string) => this.#ask("/url", { url });
  /** Presses the browser's own back button, which skips history entries that were made without a touch. */
  back = () => this.#ask("/back", {});
  value = (expression: string) => this.#ask("/execute/sync", { script: `return ${expression}`, args: [] });
  protected act = (actions: object[]) => this.#ask("/actions", { actions });

  /** Ends the screen, the driver and the browser, which are one process group. */
  close() {
    try {
      process.kill(-(this.program.pid ?? 0), "SIGTERM");
    } catch {} // the program has ended already
  }
}

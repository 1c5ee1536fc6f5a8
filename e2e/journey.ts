import type { ChildProcess } from "node:child_process";
import { once } from "node:events";
import { test as base } from "@playwright/test";
import type { Gallery } from "../src/gallery/register";
import { type Ports, Service, startService } from "./service";

export { expect } from "@playwright/test";
export { Person, Service } from "./service";

declare global {
  /** On pages opened with `?gallery`. */
  var gallery: Gallery;
}

let running: ChildProcess | undefined;

export const test = base.extend<{ service: Service }, { dev: boolean; program: Ports }>({
  /** The client out of its source. Slow: only for what a build cannot show. */
  dev: [false, { scope: "worker", option: true }],
  program: [
    async ({ dev }, use) => {
      const [program, ports] = await startService(".", ...(dev ? ["--dev"] : []));
      running = program;
      await use(ports);
      running.kill("SIGKILL");
    },
    { scope: "worker" },
  ],
  service: async ({ program, browser }, use) => {
    const service = new Service(program, browser);
    await use(service);
    await service.closePages();
    if (!service.hasOtherTime || !running) return;
    running.kill("SIGKILL"); // the next journey would meet messages of tomorrow
    await once(running, "exit");
    [running] = await startService(".", "--ports", JSON.stringify(program));
  },
});

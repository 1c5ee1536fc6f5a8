import type { ChildProcess } from "node:child_process";
import { once } from "node:events";
import { resolve } from "node:path";
import { test as base, type Page } from "@playwright/test";
import type { Gallery } from "../src/gallery/register";
import { waitUntilStill } from "./finger";
import { collectedErrors, type Ports, programFolder, Service, startService } from "./service";
import { waitUntilSettled } from "./settled";

export { expect } from "@playwright/test";
export { Person, Service } from "./service";

declare global {
  /** The app's managers and its page stack, on pages opened with `?gallery`. */
  var gallery: Gallery;
}

let running: ChildProcess | undefined;

/** Goes back once the browser knows of the open page, or else the button would leave the app. */
export async function goBack(page: Page) {
  await waitUntilStill(page);
  await waitUntilSettled(page);
  await page.goBack();
}

export interface Options {
  /** Whether the service behaves like a minimal other one, without the extras of ours (`service/server/plain.ts`). */
  plain: boolean;
  /** The kind of phone app in which the client runs, with native sides of its own. Undefined in a browser. */
  native: "android" | "ios" | undefined;
}

const flagsFor = ({ plain, native }: Options) => [
  ...(plain ? ["--plain"] : []),
  ...(native ? ["--client", resolve(programFolder, "native-client")] : []),
];

export const test = base.extend<{ service: Service }, Options & { program: Ports }>({
  plain: [false, { scope: "worker", option: true }],
  native: [undefined, { scope: "worker", option: true }],
  program: [
    async ({ plain, native }, use) => {
      const [program, ports] = await startService(".", ...flagsFor({ plain, native }));
      running = program;
      await use(ports);
      running.kill("SIGKILL");
    },
    { scope: "worker" },
  ],
  service: async ({ program, plain, native, browser }, use, journey) => {
    const service = new Service(program, browser);
    service.isIphone = native === "ios";
    await use(service);
    if (journey.status !== journey.expectedStatus) console.error(collectedErrors.join("\n"));
    collectedErrors.length = 0;
    await service.closePages();
    const isAsBefore = !service.hasOtherTime && !(await service.call("fault", {})).length;
    if (isAsBefore || !running) return;
    running.kill("SIGKILL"); // a changed clock or unused faults would disturb the next journey
    await once(running, "exit");
    [running] = await startService(".", "--ports", JSON.stringify(program), ...flagsFor({ plain, native }));
  },
});

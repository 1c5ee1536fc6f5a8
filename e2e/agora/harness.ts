import { resolve } from "node:path";
import { test as base } from "../link/harness";
import { type Ports, programFolder, startService } from "../service";
import { Gateway } from "./Gateway";

/** The client of a deployment with `voiceEngine: "agora"`. All its pages find the simulated provider. */
export const test = base.extend<{ gateway: Gateway }, { program: Ports }>({
  program: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names out of it
    async ({}, use) => {
      const [program, ports] = await startService(".", "--client", resolve(programFolder, "agora-client"));
      await use(ports);
      program.kill("SIGKILL");
    },
    { scope: "worker" },
  ],
  gateway: async ({ service, browser }, use) => {
    const gateway = await Gateway.open(service);
    const { newContext } = browser;
    browser.newContext = async (options) => {
      const context = await newContext.call(browser, options);
      await gateway.serve(context);
      return context;
    };
    await use(gateway);
    await gateway.close();
    browser.newContext = newContext;
  },
});

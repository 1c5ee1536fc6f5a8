import { test as base } from "@playwright/test";
import { type Ports, Service, startService } from "./service";

export { expect } from "@playwright/test";
export { Person, Service } from "./service";

export const test = base.extend<{ service: Service }, { program: Ports }>({
  program: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names out of it
    async ({}, use) => {
      const [program, ports] = await startService();
      await use(ports);
      program.kill("SIGKILL");
    },
    { scope: "worker" },
  ],
  service: async ({ program, browser }, use) => {
    const service = new Service(program, browser);
    await use(service);
    await service.closePages();
  },
});

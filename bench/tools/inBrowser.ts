import { type Browser, chromium } from "@playwright/test";
import { Service, startService } from "../../e2e/service";
import { chromium as installed } from "../../tools/chromium.mjs";
import type { Figure } from "../figure";

/**
 * Measures in a browser, with a service of its own. Ends both afterwards,
 * also after an error, because the next measurement needs the whole machine.
 */
export const inBrowser =
  (measure: (service: Service, browser: Browser) => Promise<Figure[]>, args: string[] = []) =>
  async () => {
    const [program, ports] = await startService();
    const browser = await chromium.launch({ executablePath: installed() ?? "", args });
    try {
      return await measure(new Service(ports, browser), browser);
    } finally {
      await browser.close();
      program.kill("SIGKILL");
    }
  };

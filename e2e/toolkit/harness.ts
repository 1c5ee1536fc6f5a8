import { test as base } from "@playwright/test";
import { build, type Rolldown } from "vite";

/** The toolkit on a page of its own, built as the product is: a build has lost styles that its source had. */
export const test = base.extend<object, { demo: Map<string, string | Buffer> }>({
  demo: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names out of it
    async ({}, use) => {
      const built = await build({
        configFile: false,
        root: "e2e/toolkit/demo",
        logLevel: "warn",
        build: { write: false, target: "es2023", modulePreload: { polyfill: false } },
      });
      const { output } = built as Rolldown.RolldownOutput;
      await use(
        new Map(output.map((file) => [`/${file.fileName}`, file.type === "chunk" ? file.code : Buffer.from(file.source)])),
      );
    },
    { scope: "worker" },
  ],
  baseURL: "http://toolkit.localhost",
  viewport: { width: 390, height: 844 },
  hasTouch: true,
  page: async ({ page, demo }, use) => {
    const types = { js: "text/javascript", css: "text/css" };
    await page.route("http://toolkit.localhost/**", (route) => {
      const { pathname } = new URL(route.request().url());
      const contentType = types[pathname.split(".")[1] as keyof typeof types] ?? "text/html";
      return route.fulfill({ contentType, body: demo.get(pathname) ?? demo.get("/index.html") ?? "" });
    });
    await use(page);
  },
});

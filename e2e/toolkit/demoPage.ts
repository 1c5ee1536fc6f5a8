import type { Page } from "@playwright/test";
import { build, type Rolldown } from "vite";

type Files = Map<string, string | Buffer>;

/** Builds a page with the toolkit alone, like the product, because some styles get lost only in a build. */
export async function buildDemo(): Promise<Files> {
  const built = await build({
    configFile: false,
    root: "e2e/toolkit/demo",
    logLevel: "warn",
    build: {
      write: false,
      target: "es2023",
      modulePreload: { polyfill: false },
      rolldownOptions: { checks: { moduleLevelDirective: false } },
    },
  });
  const { output } = built as Rolldown.RolldownOutput;
  return new Map(output.map((file) => [`/${file.fileName}`, file.type === "chunk" ? file.code : Buffer.from(file.source)]));
}

export const demoAddress = "http://toolkit.localhost";
const types = { js: "text/javascript", css: "text/css" };

export const serveDemo = (page: Page, files: Files) =>
  page.route(`${demoAddress}/**`, (route) => {
    const { pathname } = new URL(route.request().url());
    const contentType = types[pathname.split(".")[1] as keyof typeof types] ?? "text/html";
    return route.fulfill({ contentType, body: files.get(pathname) ?? files.get("/index.html") ?? "" });
  });

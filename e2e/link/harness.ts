/*
 * Bundles the phone simulation into one string, hands it to tests as the `script` fixture, and
 * injects it into a guest's page at /phoneauth. The bundle is kept as one promise in module state,
 * so a worker process builds it at most once.
 */
import { build, type Rolldown } from "vite";
import { test as base, type Service } from "../journey";

/** Builds the script that simulates a phone in an empty page, from `phone.ts`. */
async function buildPhone(): Promise<string> {
  const built = await build({
    configFile: false,
    logLevel: "warn",
    build: { write: false, target: "es2023", lib: { entry: "e2e/link/phone.ts", formats: ["iife"], name: "made" } },
  });
  const [script, ...rest] = (built as Rolldown.RolldownOutput[])[0]?.output ?? [];
  // The styles come out of the build as separate assets, which a script tag would not carry, so
  // the script itself has to add them to the page.
  const styles = rest.map((file) => (file.type === "asset" ? `${file.source}` : "")).join("");
  const dress = `document.head?.append(Object.assign(document.createElement("style"), { textContent: ${JSON.stringify(styles)} }));`;
  return `${script?.type === "chunk" ? script.code : ""}\n${dress}`;
}
let phone: Promise<string> | undefined;

export const test = base.extend<{ script: string }>({
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names out of it
  script: async ({}, use) => {
    phone ??= buildPhone();
    await use(await phone);
  },
});

export async function openPhone(service: Service, script: string) {
  const page = await service.guest("/phoneauth");
  await page.addScriptTag({ content: script });
  return page;
}

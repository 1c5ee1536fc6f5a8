import { cpSync, readdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { expect, test } from "../journey";
import { Service, startService } from "../service";

/** Gives the entry script another name, as a build does when anything in it has changed. */
function publishNewBuild(client: string) {
  const entry = /assets\/(index-[\w-]+)\.js/.exec(readFileSync(`${client}/index.html`, "utf8"))?.[1] ?? "";
  for (const name of readdirSync(`${client}/assets`).filter((name) => name.startsWith(entry)))
    renameSync(`${client}/assets/${name}`, `${client}/assets/${name.replace(entry, "index-newer")}`);
  for (const file of ["index.html", "sw.js"])
    writeFileSync(`${client}/${file}`, readFileSync(`${client}/${file}`, "utf8").replaceAll(entry, "index-newer"));
  return `/assets/${entry}.js`;
}

test("an open page keeps its build, takes a newer one at a reload, and starts without a line", async ({ browser }, {
  outputDir,
}) => {
  cpSync("dist/client", `${outputDir}/dist/client`, { recursive: true });
  const [program, ports] = await startService(outputDir);
  const service = new Service(ports, browser);
  const page = await service.guest("/", { serviceWorkers: "allow" });
  const home = page.getByRole("tab").first();
  await expect(home).toBeVisible();
  await page.waitForFunction(() => navigator.serviceWorker.controller);

  const entry = publishNewBuild(`${outputDir}/dist/client`);
  await page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  await expect(page.getByText("发现新版本")).toBeVisible({ timeout: 15_000 }); // a whole build is kept first
  expect(await page.evaluate((file) => fetch(file).then(({ status }) => status), entry)).toBe(200);
  await page.getByText("立即更新").click();
  await expect(page.locator("script[src*=index-newer]")).toBeAttached();
  await expect(home).toBeVisible();

  program.kill("SIGKILL");
  await page.reload();
  await expect(home).toBeVisible();
  await service.closePages();
});

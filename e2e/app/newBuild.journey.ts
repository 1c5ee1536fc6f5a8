import { cpSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from "node:fs";
import type { Browser, Page } from "@playwright/test";
import { expect, goBack, test } from "../journey";
import { programFolder, Service, startService } from "../service";

/** Renames the entry script, as a build does when anything in it has changed. */
function publishNewBuild(client: string) {
  const entry = /assets\/(index-[\w-]+)\.js/.exec(readFileSync(`${client}/index.html`, "utf8"))?.[1] ?? "";
  for (const name of readdirSync(`${client}/assets`).filter((name) => name.startsWith(entry)))
    renameSync(`${client}/assets/${name}`, `${client}/assets/${name.replace(entry, "index-newer")}`);
  for (const packed of ["br", "gz"]) rmSync(`${client}/sw.js.${packed}`);
  for (const file of ["index.html", "sw.js"])
    writeFileSync(`${client}/${file}`, readFileSync(`${client}/${file}`, "utf8").replaceAll(entry, "index-newer"));
  return `/assets/${entry}.js`;
}

/** Starts a service with a client of its own, which a journey may change. */
async function startCopy(browser: Browser, outputDir: string) {
  for (const program of ["client", "service"])
    cpSync(`${programFolder}/${program}`, `${outputDir}/dist/${program}`, { recursive: true });
  const [program, ports] = await startService(outputDir);
  return { program, service: new Service(ports, browser), client: `${outputDir}/dist/client` };
}

/** Waits until the browser has kept all files of the newest build. */
async function allKept(page: Page, client: string) {
  const files: string[] = JSON.parse(/"files":(\[.*?\])/.exec(readFileSync(`${client}/sw.js`, "utf8"))?.[1] ?? "");
  const missing = async (files: string[]) => {
    const kept = await Promise.all(files.map((file) => caches.match(file, { ignoreVary: true })));
    return files.filter((_, index) => !kept[index]);
  };
  // time for a busy machine to store some hundred files
  await expect.poll(() => page.evaluate(missing, files), { timeout: 90_000 }).toEqual([]);
}

test("an open page keeps its build, takes a newer one at a reload, and starts without a connection", async ({ browser }, {
  outputDir,
}) => {
  const { program, service, client } = await startCopy(browser, outputDir);
  const page = await service.guest("/", { serviceWorkers: "allow" });
  const home = page.getByRole("tab").first();
  await expect(home).toBeVisible();
  await page.waitForFunction(() => navigator.serviceWorker.controller);

  await page.getByRole("button", { name: "搜索" }).click();
  await page.getByRole("textbox").fill("没写完");
  const entry = publishNewBuild(client);
  const isKept = () =>
    new Promise<void>((done) => {
      navigator.serviceWorker.addEventListener("message", ({ data }) => data.build === "/assets/index-newer.js" && done());
      const comeBack = () => document.dispatchEvent(new Event("visibilitychange"));
      comeBack();
      setInterval(comeBack, 5000); // each return checks for a new build, and a busy phone may need two checks
    });
  await page.evaluate(isKept); // the app offers a new build only once all its files are stored
  await page.waitForTimeout(300); // an offer would appear by now
  await expect(page.getByText("发现新版本")).toHaveCount(0);
  await goBack(page);
  await expect(page.getByText("发现新版本")).toBeVisible();
  await expect(page.evaluate((file) => fetch(file).then(({ status }) => status), entry)).resolves.toBe(200);
  await page.getByText("立即更新").click();
  await expect(page.locator("script[src*=index-newer]")).toBeAttached();
  await expect(home).toBeVisible();

  await allKept(page, client);
  program.kill("SIGKILL");
  await (await page.context().newCDPSession(page)).send("Network.clearBrowserCache");
  await page.reload();
  await home.click();
  await page.getByRole("tab", { name: "聊天" }).click();
  await expect(page.getByRole("heading", { name: "选择登录方式" })).toBeVisible();
  await service.closePages();
});

test("on a full phone pictures appear and a newer build replaces the old one, which is stored once there is room", async ({
  browser,
}, { outputDir }) => {
  const { program, service, client } = await startCopy(browser, outputDir);
  const page = await service.guest("/", { serviceWorkers: "allow" });
  await page.waitForFunction(() => navigator.serviceWorker.controller);
  const disk = await page.context().newCDPSession(page);
  const { address: origin } = service;
  await disk.send("Storage.overrideQuotaForOrigin", { origin, quotaSize: 1 });
  const show = (name: string) => Object.assign(new Image(), { src: `/pictures/${name}` }).decode();
  const [picture = ""] = readdirSync(`${client}/pictures`).filter((name) => name.endsWith(".webp"));
  await page.evaluate(show, picture);

  publishNewBuild(client);
  await expect(async () => {
    await page.reload({ timeout: 5000 }); // Playwright sometimes holds the new service worker, and the page waits for it
    await expect(page.locator("script[src*=index-newer]")).toBeAttached({ timeout: 1000 });
  }).toPass();
  await page.getByRole("tab", { name: "聊天" }).click();
  await expect(page.getByRole("heading", { name: "选择登录方式" })).toBeVisible();

  await disk.send("Storage.overrideQuotaForOrigin", { origin });
  await page.reload();
  await allKept(page, client);
  program.kill("SIGKILL");
  await page.reload();
  await expect(page.getByRole("tab").first()).toBeVisible();
  await service.closePages();
});

test("an app from the cache opens as the user whom its address names, and replaces a wrong page in the cache", async ({
  service,
}) => {
  const page = await service.guest("/", { serviceWorkers: "allow" });
  await page.waitForFunction(() => navigator.serviceWorker.controller);
  const { uid } = await service.person({ name: "阿柚" });
  await page.goto(`${service.address}/?as=${await service.call("ticket", { uid })}`);
  await page.getByRole("tab", { name: "我的" }).click();
  await expect(page.getByText("阿柚")).toBeVisible();

  const build = `${await page.locator("script[type=module]").getAttribute("src")}`;
  await page.evaluate(async (name) => (await caches.open(name)).put("/", new Response('{"success":false}')), build);
  await page.goto(`${service.address}/`);
  await expect(page.getByRole("tab").first()).toBeVisible();
  const kept = async (name: string) => (await (await caches.open(name)).match("/"))?.text();
  await expect.poll(() => page.evaluate(kept, build)).toContain(build);
});

test("a page that an older version has stored for a numeric address moves to the app's own host", async ({ service }) => {
  const page = await service.guest("/", { serviceWorkers: "allow" });
  const address = `http://127.0.0.1:${service.ports.api}/`;
  const { host } = new URL(service.address);
  // older versions served the app at any address
  await page.context().route(`${address}**`, async (route) => {
    const headers = { ...route.request().headers(), host };
    return route.fulfill({ response: await route.fetch({ headers }) });
  });
  await page.goto(address);
  await page.waitForFunction(() => navigator.serviceWorker.controller);
  await page.context().unrouteAll({ behavior: "wait" });
  await page.evaluate(() => void setTimeout(() => location.reload())); // `page.reload` fails if the new worker interrupts it
  await expect(async () => {
    await page.evaluate(() => document.dispatchEvent(new Event("visibilitychange"))); // a busy phone may need another visit
    await expect(page).toHaveURL(`${service.address}/`, { timeout: 5000 });
  }).toPass();
});

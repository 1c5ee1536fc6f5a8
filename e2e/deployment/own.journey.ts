import { nginx } from "../../tools/nginx.mjs";
import { gameFrame, openLobby, putStone, tap } from "../duel/playing";
import { expect, test } from "../journey";
import { answerPayApp, openPayApp } from "../pay/payApp";
import { Service, startService } from "../service";
import { buildOwn } from "./buildOwn";
import { findOriginalSource } from "./findOriginalSource";
import { readPage } from "./readPage";
import { startNginx } from "./startNginx";

const domain = "own.example";

test("with a build of its own values behind nginx, as documented, a user logs in, pays, shares, plays and starts the app again", async ({
  playwright,
}, testInfo) => {
  const program = nginx();
  test.skip(!program, "There is no nginx");
  test.slow(); // builds both programs
  const { outputDir, project } = testInfo;
  const client = `${outputDir}/dist/client`;
  await buildOwn(domain, outputDir);
  expect(findOriginalSource("start_failed_title", client)).toMatch(/^"?start_failed_title/);
  const { config, service: free, ports } = await readPage(domain, client);
  const [local] = await startService(outputDir, "--ports", JSON.stringify(free));
  const front = await startNginx(`${program}`, outputDir, config);
  const { launchOptions } = project.use;
  const hosts = Object.entries(ports).map(([port, free]) => `MAP *.${domain}:${port} 127.0.0.1:${free}`);
  // Uses browser options, because they also apply to requests of workers.
  const args = ["--ignore-certificate-errors", `--host-resolver-rules=${hosts}`];
  const browser = await playwright.chromium.launch({ ...launchOptions, args: [...(launchOptions?.args ?? []), ...args] });
  const service = new Service(free, browser, `https://api.${domain}`);

  const mobile = "13700000901";
  const [me, ben] = [await service.person({ name: "阿柚", mobile }), await service.person({ name: "北岛", simulated: true })];
  const page = await service.guest("/", { serviceWorkers: "allow" });
  const packed = (name: string) => fetch(name).then(({ headers }) => headers.get("content-encoding"));
  await expect.poll(async () => page.evaluate(packed, `${await page.locator("script[src]").getAttribute("src")}`)).toBe("gzip");
  await expect(page).toHaveTitle("own appName");
  await expect(page.frameLocator("iframe").getByText("欢迎来到own appName")).toBeVisible();
  await page.getByRole("button", { name: "同意", exact: true }).click();
  await page.getByRole("tab", { name: "我的" }).click();
  await expect(page.getByRole("heading", { name: "选择登录方式" })).toBeVisible();
  await page.getByRole("button", { name: "手机号" }).click();
  await page.getByPlaceholder("输入手机号").fill(mobile);
  await page.getByRole("button", { name: "下一步" }).click();
  await expect(page.getByText(`验证码已发送至 ${mobile}`)).toBeVisible();
  await page.keyboard.type((await service.call("inbox", { mobile }))[0]?.code ?? "");
  await expect(page.getByText("阿柚")).toBeVisible();

  await page.getByRole("button", { name: "钱包" }).click();
  await page.getByRole("button", { name: "充值" }).click();
  await page.getByRole("button", { name: "支付 ￥30" }).click();
  await answerPayApp(await openPayApp(page, "支付宝"));
  await expect(page.getByText("30.00", { exact: true })).toBeVisible();

  await page.getByRole("button", { name: "返回" }).click();
  await page.getByRole("button", { name: "分享" }).click();
  await expect(page.getByText("链接已复制")).toBeVisible();
  await page.evaluate(() => {
    let isFresh = false;
    navigator.share = async (card) => {
      if (!isFresh) throw new DOMException("", "NotAllowedError");
      document.title = `${card?.url}`;
    };
    addEventListener("click", ({ target }) => (isFresh = !!(target as Element).closest("dialog, [role=dialog]")), true);
  });
  await page.getByRole("button", { name: "分享" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "分享" }).click();
  await expect(page).toHaveTitle(new RegExp(`^https://pc.${domain}/invitation`));
  const reports = () => service.call("reports", {});
  const asMine = expect.objectContaining({ uid: `${me.uid}`, host: `log.${domain}`, ch: "own-store" });
  await expect.poll(reports).toContainEqual(asMine);
  await expect.poll(reports).toContainEqual(expect.objectContaining({ lpt: "onekey", lsa: "switch" }));

  await page.getByRole("tab", { name: "广场" }).click();
  await page.getByRole("button", { name: "活动" }).click();
  await expect(page.frameLocator("iframe").getByText("阿柚，等你来玩")).toBeVisible();
  const place = `https://api.${domain}/image/${me.uid}`; // a redirect there can be followed only if the host allows CORS requests
  const find = (place: string) => fetch(place, { headers: { accept: "text/html" } }).then(({ url }) => url);
  await expect.poll(() => page.frames().at(-1)?.evaluate(find, place)).toBe(place);
  await page.getByRole("button", { name: "返回" }).click();

  const { rid } = await service.call("room", { owner: ben.uid, type: "king" });
  await page.waitForFunction(() => navigator.serviceWorker.controller);
  const start = await page.goto(`${service.address}/room/${rid}`);
  expect(start?.fromServiceWorker()).toBe(true);
  await page.getByRole("button", { name: "3号麦" }).click();
  await expect(page.getByRole("button", { name: "发言" })).toBeVisible();

  await page.goto(service.address);
  await page.getByRole("button", { name: "离开房间" }).click(); // a user who talks in a room is not called to a game
  await openLobby(service, page, [ben.uid, me.uid]);
  await expect.poll(() => service.call("duelist", { uid: ben.uid })).toBe(true);
  await tap(page, "开始");
  await expect(gameFrame(page).getByRole("status")).toHaveText("对方思考中...");
  expect(await service.call("duelist", { uid: ben.uid, wish: 60 })).toBe(true);
  await putStone(page, 4, 4);
  await expect(gameFrame(page).locator(".stones > g")).toHaveCount(2);
  for (const [path, status] of [["game/host.html", 200], ["", 404], ["index.html", 404], ["sw.js", 404]] as const) // biome-ignore format: one line
    expect((await page.goto(`https://game.${domain}/${path}`))?.status()).toBe(status); // only the games' own files are there

  await browser.close();
  for (const one of [front, local]) one.kill("SIGKILL");
});

import { expect, test } from "../journey";
import { answerPayApp, openPayApp } from "../pay/payApp";
import { Service, startService } from "../service";
import { buildOwn } from "./buildOwn";
import { serveOwn } from "./serveOwn";

const domain = "own.example";

test("a build with values of its own logs in over https, pays, shares and reports", async ({ playwright }, testInfo) => {
  test.slow(); // it builds both programs
  const { outputDir, project } = testInfo;
  await buildOwn(domain, outputDir);
  const [program, ports] = await startService(outputDir);
  const life = new AbortController();
  const port = await serveOwn(`${outputDir}/dist/client`, ports, life.signal);
  const { launchOptions } = project.use;
  const args = [...(launchOptions?.args ?? []), `--host-resolver-rules=MAP *.${domain} 127.0.0.1:${port}`];
  const browser = await playwright.chromium.launch({ ...launchOptions, args });
  const service = new Service(ports, browser, `https://api.${domain}`);

  const mobile = "13700000901";
  const me = await service.person({ name: "阿柚", mobile });
  const page = await service.guest("/", { ignoreHTTPSErrors: true });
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
  await expect(page.getByText("30.00")).toBeVisible();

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
  await expect(page).toHaveTitle(/invitation/);
  const isMine = ({ uid, host }: { uid?: unknown; host?: string }) => `${uid}` === `${me.uid}` && host === `log.${domain}`;
  await expect.poll(async () => (await service.call("reports", {})).some(isMine)).toBe(true);

  await browser.close();
  life.abort();
  program.kill("SIGKILL");
});

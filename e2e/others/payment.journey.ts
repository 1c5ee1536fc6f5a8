import { findProgram } from "../../tools/chromium.mjs";
import { expect, test } from "../journey";
import { WebKit } from "./WebKit";

test("in WebKit, where a slow request uses up the user's tap, he can open the payment app all the same", async ({ service }) => {
  const program = findProgram("WebKitWebDriver");
  test.skip(!program || !findProgram("xvfb-run"), "There is no WebKit");
  const me = await service.person({ name: "北岛" });
  const webkit = await WebKit.start(`${program}`).catch(() => undefined);
  test.skip(!webkit, "WebKit does not start here");
  if (!webkit) return;
  try {
    await webkit.open(`${service.address}/?as=${await service.call("ticket", { uid: me.uid })}`);
    await expect(async () => {
      await webkit.tap("我的"); // a dialog of the browser may take the first tap
      expect(await webkit.value("document.body.innerText")).toContain("钱包");
    }).toPass();
    for (const name of ["钱包", "充值"]) await webkit.tap(name);
    await webkit.value("void (window.open = ((open) => (...to) => (window.app = open(...to)))(window.open))");
    const opensApp = async () => {
      await webkit.value("void delete window.app");
      for (const name of ["支付 ￥30", "支付宝"]) await webkit.tap(name);
      await expect.poll(() => webkit.value("'app' in window")).toBe(true);
      if (await webkit.value("!!window.app")) return true;
      await webkit.sees("支付失败，请重试");
      await webkit.tap("放弃");
      return false;
    };
    await service.call("fault", { path: "pay/token", delay: 1500, times: 1 });
    expect(await opensApp(), "a second after the tap").toBe(false);
    await expect.poll(opensApp).toBe(true); // tries again, because a busy machine may respond too late even without the delay
  } finally {
    webkit.close();
  }
});

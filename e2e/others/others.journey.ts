import { findProgram } from "../../tools/chromium.mjs";
import { expect, test } from "../journey";
import { acceptAgreement } from "../service";
import { Firefox } from "./Firefox";
import { WebKit } from "./WebKit";

/** Finds the name of the tab that is underlined. */
function underlined() {
  const line = document.querySelector("[role=tab] ~ div");
  const { x = 0 } = line?.getBoundingClientRect() ?? {};
  return [...(line?.parentElement?.children ?? [])].find((tab) => tab.getBoundingClientRect().right > x)?.textContent;
}

test("in Firefox a user enters a room, takes a seat, writes, and returns to a home page that works", async ({ service }) => {
  const program = findProgram("firefox-esr", "firefox");
  test.skip(!program, "There is no Firefox");
  const [host, me] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛" })];
  const { rid } = await service.call("room", { owner: host.uid, name: "深夜食堂", type: "king" });
  await service.call("member", { uid: host.uid, rid, act: "enter" });
  const firefox = await Firefox.start(`${program}`).catch(() => undefined);
  test.skip(!firefox, "Firefox does not start here");
  if (!firefox) return;
  try {
    await firefox.open(`${service.address}/?as=${await service.call("ticket", { uid: me.uid })}`);
    await firefox.tap("深夜食堂");
    await firefox.tap("3号麦");
    await firefox.tap("发言");
    await firefox.tap("说点什么...");
    await firefox.write("good evening");
    await firefox.sees("北岛：good evening");
    await firefox.tap("返回");
    await firefox.tap("离开房间");
    await firefox.tap("我的");
    await firefox.sees("账号设置");
    await firefox.tap("发现");
    await firefox.tap("排行榜");
    await expect.poll(() => firefox.value(`(${underlined})()`)).toBe("真爱");
  } finally {
    firefox.close();
  }
});

test("in WebKit a new user accepts the agreement, enters a room, sees the animation of a gift, and goes back", async ({
  service,
}) => {
  const program = findProgram("WebKitWebDriver");
  test.skip(!program || !findProgram("xvfb-run"), "There is no WebKit");
  const [host, me] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛" })];
  const { rid } = await service.call("room", { owner: host.uid, name: "深夜食堂", type: "king" });
  await service.call("member", { uid: host.uid, rid, act: "enter" });
  await service.call("preset", {}); // asks for consent, as at a real first start
  const webkit = await WebKit.start(`${program}`).catch(() => undefined);
  test.skip(!webkit, "WebKit does not start here");
  if (!webkit) return;
  try {
    await webkit.open(`${service.address}/?as=${await service.call("ticket", { uid: me.uid })}`);
    await webkit.sees("用户协议及隐私政策");
    await webkit.tap("同意");
    await webkit.tap("深夜食堂");
    await webkit.sees("安全提示");
    await service.call("member", { uid: me.uid, rid, act: "sit", position: 2 });
    await service.call("give", { uid: host.uid, rid });
    // The gift's animation, which appears after a still picture.
    const drawing = "document.querySelector(':only-child > div > svg[preserveAspectRatio=\"xMidYMid meet\"]')";
    const height = `${drawing}?.clientHeight`;
    await expect.poll(() => webkit.value(height), { intervals: [100] }).toBeGreaterThan(150);
    await webkit.back();
    await webkit.tap("我的");
  } finally {
    webkit.close();
    await acceptAgreement(service.ports);
  }
});

import { expect } from "@playwright/test";
import sharp from "sharp";
import { test } from "./harness";

test.use({ hasTouch: false });

/** Lists elements that lose some of their width or height to a scroll bar. */
const barred = () =>
  [...document.querySelectorAll<HTMLElement>("html, body *")]
    .filter((box) => /auto|scroll/.test(getComputedStyle(box).overflow))
    .filter((box) => box.offsetWidth - box.clientWidth > 5 || box.offsetHeight - box.clientHeight > 5)
    .map(({ className }) => className);

test("a desktop shows the app in a drawn phone if the window is high enough, and a phone on its side keeps it beside the notch", async ({
  page,
}) => {
  await page.goto("/tabs");
  const phone = await page.context().newCDPSession(page);
  const frame = page.locator("#root > div");
  const edges = () => frame.evaluate((box) => [box.getBoundingClientRect().left, box.getBoundingClientRect().right]);
  const beside = async () => {
    const { channels } = await sharp(await page.screenshot({ clip: { x: 5, y: 100, width: 30, height: 30 } })).stats();
    return channels.some(({ max }) => max > 0) ? "light" : "black";
  };
  for (const [width, height, notch, left, right, color] of [
    [1366, 768, 0, 488, 878, "light"],
    [1366, 625, 0, 383, 983, "light"],
    [844, 390, 47, 47, 797, "black"],
  ] as const) {
    await page.setViewportSize({ width, height });
    await phone.send("Emulation.setSafeAreaInsetsOverride", { insets: { left: notch, right: notch } });
    await expect.poll(edges).toEqual([left, right]);
    await expect.poll(beside).toBe(color);
  }
});

test("a user drags and scrolls pages and sheets with a mouse, without scroll bars, and a drag is no click", async ({ page }) => {
  await page.setViewportSize({ width: 1000, height: 900 });
  await page.goto("/tabs");
  const mouse = await page.context().newCDPSession(page);
  /** Scrolls with the wheel, in one go. */
  const scroll = (xDistance: number, yDistance: number) =>
    mouse.send("Input.synthesizeScrollGesture", { x: 500, y: 600, xDistance, yDistance, gestureSourceType: "mouse" });
  const drag = async (from: [number, number], to: [number, number]) => {
    await page.mouse.move(...from);
    await page.mouse.down();
    await page.mouse.move(...to, { steps: 8 });
    await page.mouse.up();
  };
  const body = page.locator("body");
  await expect(page.locator("[data-row=news0]")).toBeVisible();
  await page.waitForLoadState("networkidle"); // the code for a mouse loads after the first screen
  await drag([500, 200], [500, 600]);
  await expect(body).toHaveAttribute("data-refreshes", "1");
  await drag([600, 500], [380, 510]);
  await expect(body).toHaveAttribute("data-at", "chat");
  await scroll(-300, 0);
  await expect(body).toHaveAttribute("data-at", "more");
  await page.getByText("礼物").click();
  const sheet = page.getByRole("dialog");
  await expect(sheet).toBeInViewport({ ratio: 0.9 });
  await expect.poll(() => page.evaluate(barred)).toEqual([]);
  await drag([600, 240], [380, 240]);
  await expect(body).toHaveAttribute("data-gift", "two");
  await scroll(0, 900);
  await expect.poll(() => page.evaluate("stack.top.name")).toBe("/demo/gifts");
  await drag([500, 240], [500, 700]);
  await expect(sheet).toHaveCount(0);
  await page.getByText("礼物").click();
  await expect(sheet).toBeInViewport({ ratio: 0.9 });
  await drag([500, 400], [500, 860]); // at its top the list passes the drag on to the sheet
  await expect(sheet).toHaveCount(0);
  await expect(body).not.toHaveAttribute("data-taps");
});

test("pages change without an animation if the browser itself has shown the way back", async ({ page }) => {
  await page.goto("/room/7");
  await expect(page.getByText("Room 7")).toBeVisible();
  await page.getByText("Next").first().click();
  await expect(page.getByText("Room 8")).toBeVisible();
  await page.evaluate(() => {
    Object.defineProperty(PopStateEvent.prototype, "hasUAVisualTransition", { value: true });
    const tell = ({ elapsedTime }: TransitionEvent) => (document.body.dataset.moved = `${elapsedTime}`);
    addEventListener("transitionrun", tell, { capture: true });
  });
  await page.goBack();
  await expect(page.getByText("Room 8")).toHaveCount(0);
  await expect(page.locator("body")).not.toHaveAttribute("data-moved");
});

test("with reduced motion sheets and pages still open and close", async ({ page }) => {
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.goto("/tabs");
  await page.getByRole("tab", { name: "更多" }).click();
  await expect(page.locator("body")).toHaveAttribute("data-at", "more");
  await page.getByText("礼物").click();
  await expect(page.getByRole("dialog")).toBeInViewport({ ratio: 0.9 });
  await page.keyboard.press("Escape");
  await expect(page.getByRole("dialog")).toHaveCount(0);
});

test("a screen that loads slowly shows so, and the user can leave it", async ({ page }) => {
  await page.route(/LateScreen/, () => {});
  await page.goto("/room/7");
  await page.evaluate("stack.push('/demo/late', {}); 0");
  await expect(page.getByRole("progressbar")).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(page.getByRole("progressbar")).toHaveCount(0);
});

test("a key that stays down presses a button once, and not also the one that replaces it", async ({ page }) => {
  await page.goto("/room/7");
  const place = page.locator("[data-place=shown]");
  const addButton = (place: Element) => {
    const follow = (number: number) => {
      const button = Object.assign(document.createElement("button"), { textContent: `${number}` });
      button.onclick = () => button.replaceWith(follow(number + 1));
      return button;
    };
    place.append(follow(1));
    (place.lastChild as HTMLElement).focus();
  };
  // Tries again, because the code for keys loads after the first screen.
  await expect(async () => {
    await place.evaluate(addButton);
    for (let press = 0; press < 3; press++) await page.keyboard.down("Enter");
    await page.keyboard.up("Enter");
    await expect(page.locator(":focus")).toHaveText("2", { timeout: 1000 });
  }).toPass();

  // If nothing replaces the button, the focus goes to its page, and not to the one below.
  await page.evaluate(() => {
    const below = document.createElement("button");
    below.dataset.kind = "main";
    document.querySelector("[data-place=covered]")?.append(below);
    document.activeElement?.remove();
  });
  await expect(page.locator("[data-place=shown]:focus-within")).toBeAttached();
});

import { expect, type Page } from "@playwright/test";
import { fingerOn, waitUntilStill } from "../finger";
import { test } from "./harness";

/** Delays navigation in the browser's history, as a busy phone does. */
const walkLate = `{
  const [step, jump] = [history.go.bind(history), navigation.traverseTo.bind(navigation)];
  history.go = (way) => void setTimeout(step, 350, way);
  navigation.traverseTo = (key) => (setTimeout(jump, 350, key), {});
}`;

const closesTheTopmost = async ({ page }: { page: Page }) => {
  const cdp = await page.context().newCDPSession(page);
  // Evaluates without a user gesture, unlike Playwright: the back button then skips the history entries that the page makes.
  const run = async (expression: string) =>
    (await cdp.send("Runtime.evaluate", { expression, returnByValue: true })).result.value;
  const press = async (button: "back" | "forward") => {
    await page.waitForTimeout(80); // no thumb is faster
    await cdp.send("Input.dispatchMouseEvent", { type: "mouseReleased", x: 200, y: 400, button });
  };
  const see = (names: string) =>
    expect.poll(() => run("window.stack?.drawn.map((e) => e.args.rid ?? e.name).join(' ')")).toBe(names);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...x: number[]) =>
    cdp.send("Input.dispatchTouchEvent", { type, touchPoints: x.map((x) => ({ x, y: 400 })) });
  const swipe = async (...way: number[]) => {
    await touch("touchStart", 5);
    for (const x of way) await touch("touchMove", x);
    await touch("touchEnd");
  };

  await page.goto("about:blank");
  await page.goto("/room/7"); // a page opened by a link has the home page below it
  await see("/demo/home 7");
  await page.getByText("Next").tap();
  await page.locator("[data-place=shown]").getByText("Next").tap();
  await see("/demo/home 7 8 9");

  await press("back");
  await press("back"); // presses again during the first transition
  await see("/demo/home 7");
  await run(
    "stack.push('/demo/room', { rid: 1 }); stack.push('/demo/room', { rid: 2 }); stack.push('/demo/room', { rid: 3 }); 0",
  ); // opens the pages without a touch
  await see("/demo/home 7 1 2 3");
  await press("back");
  await see("/demo/home 7 1 2");
  await page.locator("[data-place=shown]").getByText("Leave").tap();
  await see("/demo/home 7 1");
  await page.locator("[data-place=shown]").getByText("Next").tap();
  await see("/demo/home 7 1 2");

  await run("stack.top.close(); stack.entries[1].close(); stack.push('/demo/room', { rid: 4 }); 0");
  await see("/demo/home 1 4");
  await run("stack.top.mayLeave = () => stack.push('/demo/sure', { text: 'Really?' }); 0");
  await press("back");
  await see("/demo/home 1 4 /demo/sure");
  await press("back");
  await see("/demo/home 1 4");
  await press("back");
  await page.getByText("Yes").tap();
  await see("/demo/home 1");
  await run("stack.top.mayLeave = () => false; 0");
  await page.getByRole("heading", { name: "Room 1" }).tap();
  for (let presses = 0; presses < 8; presses++) await press("back"); // none of them leaves the app
  await see("/demo/home 1");
  await run("stack.top.mayLeave = undefined; 0");

  await press("forward"); // opens no closed page again
  await swipe(40, 80, 120, 60, 30);
  await see("/demo/home 1");
  await swipe(40, 120, 200, 280);
  await see("/demo/home");
  await expect.poll(() => run("history.state?.place ?? 0")).toBe(0);
  await press("back");
  await expect.poll(() => run("location.href")).toBe("about:blank");
};

test("the browser's back button closes the topmost page, whatever happened before", closesTheTopmost);

test("on a slow device the back button closes as many pages, and none closes by itself", async ({ page }) => {
  await page.addInitScript({ content: walkLate });
  await closesTheTopmost({ page });
});

test("a dialog keeps the focus and gives it back, and the user can try again when a screen fails to load", async ({ page }) => {
  await page.route(/LateScreen/, (route) => route.abort(), { times: 1 });
  await page.goto("/");
  await page.getByText("Enter").tap();
  await page.getByText("Ask").tap();
  await expect(page.getByRole("dialog")).toBeFocused();
  await expect(page.getByText("Yes")).toBeVisible();
  for (const _ of ["Yes", "No", "the browser's own bar", "Yes"]) await page.keyboard.press("Tab");
  await expect(page.getByText("Yes")).toBeFocused();
  await page.keyboard.press("Escape");
  await expect(page.getByText("Ask")).toBeFocused();
  await page.keyboard.press("Escape");
  await page.getByText("Late").tap();
  await page.getByText("重试").tap();
  await expect(page.getByRole("heading", { name: "Late" })).toBeVisible();
});

test("the focus stays on the page that is shown, and goes on from what replaces the focused button", async ({ page }) => {
  await page.goto("/tabs", { waitUntil: "networkidle" }); // the code for the focus loads late
  await page.evaluate(() => {
    for (const part of document.querySelectorAll("section")) part.append(document.createElement("button"));
  });
  await page.locator("section > button").first().focus();
  await page.keyboard.press("Tab");
  await expect(page.getByText("礼物")).toBeFocused();

  const corner = page.getByText("礼物");
  await corner.focus();
  await corner.evaluate((button) => {
    const next = document.createElement("p");
    next.innerHTML = "<button>红包</button>";
    button.replaceWith(next);
  });
  await expect(page.getByText("红包")).toBeFocused();
  await page.getByText("红包").evaluate((button) => button.remove());
  await expect(page.getByRole("tab", { selected: true })).toBeFocused();
});

test("an animation in a page pauses while another page covers it", async ({ page }) => {
  await page.goto("/");
  const style =
    ":root:root:root h1, :root:root:root h1::after { animation: turn 1s infinite } @keyframes turn { to { rotate: 1turn } }";
  await page.addStyleTag({ content: style });
  const states = () =>
    page.evaluate(() => {
      const title = document.querySelector("h1") as Element;
      return ["", "::after"].map((part) => getComputedStyle(title, part).animationPlayState).join();
    });
  await expect.poll(states).toBe("running,running");
  await page.getByText("Enter").tap();
  await expect.poll(states).toBe("paused,paused");
});

test("a screen that fails to load twice reloads the app, because some browsers request a lost file only once", async ({
  page,
}) => {
  await page.goto("/");
  await page.route(/LateScreen/, (route) => route.abort());
  await page.getByText("Late").tap();
  const reloaded = page.waitForEvent("load");
  await page.getByText("重试").tap();
  await reloaded;
  await expect(page.getByText("Late")).toBeVisible();
});

test("a sheet that is closed under a page is gone", async ({ page }) => {
  await page.goto("/tabs");
  await page.getByText("礼物").click();
  await page.evaluate("stack.push('/demo/room', { rid: 1 }); 0");
  await expect(page.getByText("Room 1")).toBeVisible();
  await waitUntilStill(page);
  await page.evaluate("stack.entries[2].close(); 0");
  await expect.poll(() => page.evaluate("stack.drawn.map((e) => e.name).join()")).toBe("/demo/home,/demo/tabs,/demo/room");
  await page.evaluate("stack.push('/demo/gifts', {}); stack.top.close(); 0"); // closes the sheet before its code has loaded
  await expect.poll(() => page.evaluate("stack.drawn.map((e) => e.name).join()")).toBe("/demo/home,/demo/tabs,/demo/room");
  await page.evaluate("stack.push('/demo/gifts', {}); 0");
  await expect(page.getByRole("dialog")).toBeVisible();
  await page.evaluate(() => {
    const row = document.querySelector<HTMLElement>("[role=dialog] [data-row]");
    row?.animate([], 1); // makes the browser draw it before it changes
    Object.assign(row?.style ?? {}, { transition: "opacity 99s", opacity: "0.5" });
  });
  await page.evaluate("stack.back(); 0"); // a transition within the sheet does not delay its end
  await expect(page.getByRole("dialog")).toHaveCount(0);
});

test("only a finger scrolls a sheet away, while a focus or a script does not", async ({ page }) => {
  await page.goto("/tabs");
  const sheet = page.getByRole("dialog");
  const scroll = () => page.evaluate(() => document.querySelector("[role=dialog]")?.parentElement?.scrollTo(0, 0));
  await page.evaluate("stack.push('/demo/gifts', {}); 0");
  await expect(sheet).toBeAttached();
  await scroll();
  await page.waitForTimeout(500);
  await expect(sheet).toBeFocused();
  await scroll();
  await page.keyboard.press("Tab");
  await page.waitForTimeout(500);
  await expect(sheet).toBeInViewport({ ratio: 0.9 });
  await expect(sheet.locator(":focus")).toBeVisible();
});

test("a hasty second tap does not close what the first one opens", async ({ page }) => {
  for (const open of ["'/demo/gifts', {}", "'/demo/sure', { text: 'Sure?' }"]) {
    const dialog = page.getByRole("dialog");
    // Tries again, because on a busy machine the second tap may come too late to be hasty.
    await expect(async () => {
      await page.goto("/tabs");
      await page.evaluate(`stack.push(${open}); 0`);
      await expect(dialog).toBeAttached();
      await page.touchscreen.tap(195, 60);
      await page.waitForTimeout(600);
      await expect(dialog).toBeInViewport({ ratio: 0.9, timeout: 1000 });
    }).toPass();
    await page.touchscreen.tap(195, 60);
    await expect(dialog).toHaveCount(0);
  }
});

test("a button that appears under a tapping finger ignores taps until the finger pauses, and all quick taps on one button count", async ({
  page,
}) => {
  const drawn = () => page.evaluate("stack.entries.map((e) => e.args.rid ?? e.name).join(' ')");
  for (const [name, times, pause, end] of [
    ["Enter", 2, 400, "/demo/home 1"], // the new page has a button at the same place, which must ignore the second tap
    ["Enter", 5, 200, "/demo/home 1"],
    ["Follow", 3, 400, "/demo/home"], // after the first tap the same button says "Join", and must ignore the others
  ] as const) {
    await page.goto("/");
    const finger = await fingerOn(page);
    const { x, y } = (await page.getByText(name).boundingBox()) ?? { x: 0, y: 0 };
    await finger.tapOn(x + 9, y + 9, times, pause);
    await expect.poll(drawn).toBe(end);
    await page
      .locator("[data-place=shown]")
      .getByText(/Next|Join/)
      .tap();
    await expect.poll(drawn).toBe(`${end} ${name === "Enter" ? 2 : 5}`);
  }
  await page.goto("/");
  const { x, y } = (await page.getByText("Enter").boundingBox()) ?? { x: 0, y: 0 };
  await (await fingerOn(page)).tapOn(x + 9, y + 9, 20, 200);
  await expect.poll(drawn).toMatch("/demo/home 1 2"); // quick taps count on a button that has been visible for a second
  await page.goto("/");
  await page.getByText("Enter").dblclick(); // a double click with a mouse opens only one page
  await waitUntilStill(page);
  await expect.poll(drawn).toBe("/demo/home 1");
  await page.goto("/tabs");
  const finger = await fingerOn(page);
  await finger.tapOn(195, 400, 8, 70);
  await expect(page.locator("body")).toHaveAttribute("data-taps", "8");
});

test("on iPhones and Android a slow tap counts once, a doubled one does not press what appears, and a long press is no tap", async ({
  page,
}) => {
  const drawn = () => page.evaluate("stack.entries.map((e) => e.args.rid ?? e.name).join(' ')");
  for (const android of [false, true]) {
    await page.goto("/");
    const finger = await fingerOn(page, { android });
    const { x, y } = (await page.getByText("Enter").boundingBox()) ?? { x: 0, y: 0 };
    await finger.tapOn(x + 9, y + 9, 2, 1100, 1000);
    await expect.poll(drawn).toBe("/demo/home 1");
    await page.locator("[data-place=shown]").getByText("Next").tap();
    await expect.poll(drawn).toBe("/demo/home 1 2");

    await page.goto("/tabs");
    await waitUntilStill(page);
    await finger.tap(195, 400, 1000);
    await expect(page.locator("body")).toHaveAttribute("data-holds", "1");
    await finger.tap(195, 400);
    await expect(page.locator("body")).toHaveAttribute("data-taps", "1");
  }
});

test("all quick taps on a switch or a wheel count, and a user who goes back can tap the page below at once", async ({ page }) => {
  await page.goto("/room/7");
  const finger = await fingerOn(page);
  await page.locator("[data-place=shown] h1").evaluate((title) => {
    title.innerHTML = `<button>Mute</button><p role="listbox"><button role="option">May</button></p>`;
    title.addEventListener("click", ({ target }) => {
      const button = target as HTMLElement;
      const next = button.role === "option" ? (button.cloneNode() as HTMLElement) : button;
      next.textContent = `${button.textContent}!`;
      if (next !== button) button.replaceWith(next);
    });
  });
  for (const button of [page.getByText("Mute"), page.getByRole("option")]) {
    const { x, y } = (await button.boundingBox()) ?? { x: 0, y: 0 };
    await finger.tapOn(x + 30, y + 9, 5, 120); // away from the edge, where pages are pulled
    await expect(button).toHaveText(/^\w+!{5}$/);
  }
  await page.evaluate("addEventListener('click', noteWork)"); // as a switch that sends a request
  const { x, y } = (await page.getByText("Mute").boundingBox()) ?? { x: 0, y: 0 };
  await finger.tapOn(x + 30, y + 9, 6, 320, 120);
  await expect(page.getByText("Mute")).toHaveText(/!{11}$/);

  // Tries again, because a busy machine may draw the page below so late that it counts as a new one.
  await expect(async () => {
    await page.goto("/tabs");
    await page.evaluate("stack.push('/demo/room', { rid: 8 }); 0");
    await waitUntilStill(page);
    await expect(page.locator("[aria-busy=true]")).toHaveCount(0);
    await page.evaluate(() => {
      const tell = () => (document.body.dataset.rested = "");
      new MutationObserver(tell).observe(document, { subtree: true, attributeFilter: ["aria-busy"] });
    });
    await page.evaluate("stack.back(); 0");
    await expect(page.getByText("Room 8")).toHaveCount(0);
    await expect(page.locator("body")).not.toHaveAttribute("data-rested", { timeout: 1 });
  }).toPass();
});

test("a dialog that opens by itself ignores a tap that was meant for the page below, and tells developers so", async ({
  page,
}) => {
  await page.goto("/tabs");
  const note = page.waitForEvent("console", (said) => said.type() === "debug");
  const top = await page.evaluate(`(async () => {
    stack.push("/demo/sure", { text: "Sure?" });
    let yes;
    while (!(yes = document.querySelector("[role=dialog] button"))) await new Promise(requestAnimationFrame);
    yes.click();
    return stack.top.name;
  })()`);
  expect(top).toBe("/demo/sure");
  expect((await note).text()).toMatch("Ignored a tap: ");
  await page.getByText("Yes").tap();
  await expect(page.getByRole("dialog")).toHaveCount(0);
});

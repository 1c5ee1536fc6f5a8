import type { Page } from "@playwright/test";
import { expect, test as journey, type Person, type Service } from "../journey";
import type { Ports } from "../service";
import { killableService, killService, restartService } from "../service/killableService";
import { gameFrame, openLobby, putStone, reloadDuringGame, tap } from "./playing";

const test = journey.extend<object, { program: Ports }>(killableService);

test.setTimeout(180_000);

const middle = 60;

/** Begins a game against a simulated player, who moves first. Returns a function that makes his next move. */
async function begin(service: Service, page: Page, [ann, ben]: [Person, Person]) {
  await openLobby(service, page, [ben.uid, ann.uid]);
  await expect.poll(() => service.call("duelist", { uid: ben.uid })).toBe(true);
  await tap(page, "开始");
  await expect(gameFrame(page).getByRole("status")).toHaveText("对方思考中...");
  return async (wish: number) => expect(await service.call("duelist", { uid: ben.uid, wish })).toBe(true);
}

test("a player puts a stone by keyboard, and the board stays the same after a killed service and a lost connection", {
  tag: "@plain",
}, async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛", simulated: true })];
  const page = await ann.open("/", { serviceWorkers: "allow" });
  const move = await begin(service, page, [ann, ben]);
  await page.keyboard.press("Enter"); // a superfluous key press, which must do no harm
  await move(middle);
  await expect(gameFrame(page).getByRole("status")).toHaveText("轮到你了");
  await gameFrame(page).getByRole("button", { name: "麦克风" }).focus();
  await page.keyboard.press("Tab");
  await expect(gameFrame(page).getByRole("gridcell", { name: "6 行 6 列，黑子" })).toBeFocused();
  for (const key of ["ArrowLeft", "ArrowUp", "Enter"]) await page.keyboard.press(key);
  await expect(gameFrame(page).getByRole("log")).toHaveText("对方：6 行 6 列你：5 行 5 列");
  const stones = gameFrame(page).locator(".stones > g");
  await expect(stones).toHaveCount(2);
  killService();
  await expect(gameFrame(page).getByRole("status")).toHaveText("正在重新连接...");
  await restartService(service.ports);
  await expect(gameFrame(page).getByRole("status")).toHaveText("对方思考中...");
  await move(middle + 1);
  await expect(stones).toHaveCount(3);

  await service.call("cut", { port: "api", ms: 10_000 });
  await expect(gameFrame(page).getByRole("status")).toHaveText("正在重新连接...");
  await putStone(page, 4, 5);
  await expect(stones).toHaveCount(4);

  for (const step of [2, 3]) {
    await move(middle + step);
    await putStone(page, 4, 4 + step);
  }
  await expect(stones).toHaveCount(8);
  await service.call("cut", { port: "app", ms: 3000 });
  await move(middle + 4); // wins while the other player's connection is cut
  await expect(page.getByRole("button", { name: "再来一局" })).toBeVisible();
});

test("a player who reloads the app during a game returns to his board, and one who stays away reads that he lost", {
  tag: "@plain",
}, async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛", simulated: true })];
  const page = await ann.open("/", { serviceWorkers: "allow" });
  const move = await begin(service, page, [ann, ben]);
  await move(middle);
  await expect(gameFrame(page).getByRole("status")).toHaveText("轮到你了");
  const microphone = gameFrame(page).getByRole("button", { name: "麦克风" });
  await expect(microphone).toHaveAttribute("aria-pressed", "true");
  await microphone.click();
  await expect(microphone).toHaveAttribute("aria-pressed", "false");
  await reloadDuringGame(service, page);
  await putStone(page, 4, 4);
  await expect(gameFrame(page).locator(".stones > g")).toHaveCount(2);
  await move(middle + 1);
  await expect(gameFrame(page).getByRole("status")).toHaveText("轮到你了");
  await expect(microphone).toHaveAttribute("aria-pressed", "false"); // a player who has muted himself stays muted

  await page.goto("about:blank");
  await expect(async () => {
    await service.call("clock", { shift: 10_000 });
    // An invalid move is refused only while the game goes on.
    expect(await service.call("duelist", { uid: ben.uid, wish: -1 })).not.toBe(false);
  }).toPass();
  await page.goto(service.address);
  await expect(gameFrame(page).getByRole("status")).toHaveText("你输了");
});

test("a game cannot reach the app's storage, shows names literally, and starts again without downloading its package", async ({
  service,
}) => {
  const name = "</script><script>parent.postMessage(1)</script> $&";
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name, simulated: true })];
  const page = await ann.open("/", { serviceWorkers: "allow" });
  const asked: string[] = [];
  page.context().on("request", (request) => void asked.push(new URL(request.url()).pathname));
  for (const turn of [1, 2]) {
    const move = await begin(service, page, [ann, ben]);
    await expect(gameFrame(page).getByText(name, { exact: true })).toBeVisible();
    const frame = page.frames().find((frame) => frame.url().includes("boot.temp.html"));
    const reached = await frame?.evaluate(() => {
      const attempt = (reach: () => unknown) => {
        try {
          return `${reach()}`;
        } catch (error) {
          return (error as Error).name;
        }
      };
      return [attempt(() => parent.localStorage.length), attempt(() => top?.document.title), attempt(() => document.cookie)];
    });
    expect(reached).toEqual(["SecurityError", "SecurityError", ""]);
    expect(asked.filter((path) => path.endsWith(".zip"))).toHaveLength(1);
    await move(middle);
    await expect(gameFrame(page).getByRole("status")).toHaveText("轮到你了");
    await tap(page, "关闭");
    if (turn === 1) await page.context().route("**/game/*.zip", (route) => route.abort());
  }
});

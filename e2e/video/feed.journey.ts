/*
 * Takes one user through the whole video feed in a single test: the wall opens the player, which
 * is swiped, paused and pulled shut, and then the wall is refreshed and scrolled to its end.
 * Requests are collected in `asked` from before the feed opens, so that later steps can count
 * views and pages. Each step starts from the screen that the one before has left.
 */
import { fingerOn } from "../finger";
import { expect, test } from "../journey";

test("a user opens a video, which plays alone, swipes to the next one, and closes it with a pull", async ({ service }) => {
  const [me, ann, ben] = [await service.person(), await service.person({ name: "青团" }), await service.person({ name: "海盐" })];
  await service.call("film", { uid: ben.uid, at: 1 });
  await service.call("film", { uid: ann.uid });
  const page = await me.open();
  await page.emulateMedia({ reducedMotion: "no-preference" });
  const asked: string[] = [];
  // Keeps just the matching part of an address, such as "index&page=2" or "view/?vid=7"; other
  // requests add nothing.
  page.on("request", (request) => asked.push(...(/video\/(index&page=\d+|view\/\?vid=\d+)/.exec(request.url())?.slice(1) ?? [])));
  await page.getByRole("tab", { name: "发现" }).click();
  await page.getByRole("button", { name: "颜值大神" }).click();

  await page.getByRole("button", { name: "青团" }).tap();
  const player = page.getByRole("dialog");
  // Lists the videos that are running, so a single expected entry also proves that no other one
  // plays out of sight, and an empty list that all are paused.
  const playing = () =>
    page.locator("video").evaluateAll((videos) =>
      (videos as HTMLVideoElement[]).flatMap((video) => {
        const { left } = video.getBoundingClientRect();
        return video.paused ? [] : { isSeen: Math.abs(left) < 2, runs: video.currentTime > 0 };
      }),
    );
  await expect.poll(playing).toEqual([{ isSeen: true, runs: true }]);
  // Loads only metadata of the next video, because it may be a large file.
  await expect(page.locator("video").nth(1)).toHaveJSProperty("preload", "metadata");
  const finger = await fingerOn(page);
  await finger.swipe([330, 500], [60, 500], 150);
  await expect(player.getByRole("button", { name: "海盐" })).toBeInViewport({ ratio: 0.9 });
  await expect.poll(playing).toEqual([{ isSeen: true, runs: true }]);
  await finger.tap(195, 400);
  await expect.poll(playing).toEqual([]);

  // Because of the rest, distance decides and not speed: 250 pixels leave the player open, 340
  // close it.
  const pull = async (y: number) => {
    await finger.down(195, 200);
    await finger.move([195, 200], [195, 200 + y], 300);
    await page.waitForTimeout(150); // the finger rests before it lets go
    await finger.up();
  };
  await pull(250);
  await expect(player.getByRole("button", { name: "海盐" })).toBeInViewport({ ratio: 0.9 });
  await pull(340);
  await expect(page.locator("video")).toHaveCount(0);
  // One view for each of the two films shown; pausing and pulling have asked for no more.
  expect(asked.filter((path) => path.startsWith("view"))).toHaveLength(2);

  const wall = page.getByRole("main");
  await expect(wall.getByRole("button", { name: "海盐" })).toContainText("0");
  await pull(400);
  await expect(page.getByText("刷新完成!")).toBeVisible();
  await expect(wall.getByRole("button", { name: "海盐" })).toContainText("1");

  // Loads more only if the user goes on, because the feed's end is unknown.
  const last = () => asked.findLast((path) => path.startsWith("index"));
  const toEnd = () => wall.getByRole("button", { name: "上拉加载" }).scrollIntoViewIfNeeded();
  await toEnd();
  await expect.poll(last).toBe("index&page=2");
  await expect(page.getByText("上拉加载")).toBeAttached();
  // Gives an unwanted request for page 3 time to appear, since a poll would pass at once.
  await page.waitForTimeout(500);
  expect(last()).toBe("index&page=2");
});

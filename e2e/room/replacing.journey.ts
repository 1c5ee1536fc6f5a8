/*
 * Checks that a user is in one room at a time and that leaving it takes the pages above it along.
 * Both tests begin on a seat in another user's room, put a page on top through the `gallery`
 * object, and compare what the page shows with the visitors that the service counts.
 */
import type { Page } from "@playwright/test";
import { expect, goBack, test } from "../journey";
import { openRoomSeated } from "./openRoomSeated";

const backToRoom = (page: Page) => page.getByRole("button", { name: /^回到/ });

test("the room that a user opens last replaces his present room and the pages above it", async ({ service }) => {
  const { rid, guest, page } = await openRoomSeated(service, "?gallery");
  const others = await Promise.all(["灯塔", "码头"].map((name) => service.call("room", { owner: guest.uid, name })));
  // `void` drops the result, so `evaluate` neither waits for the new page to finish nor tries to
  // send its result back.
  await page.evaluate(() => void gallery.stack.push("/gallery", {}));
  await expect(backToRoom(page)).toBeVisible();

  const [lamp, pier] = others.map((other) => other.rid);
  await page.evaluate(
    (rids) => {
      // Three requests start without waiting for one another, the first two for the same room; the
      // last one has to win.
      for (const rid of rids) void gallery.getManager("room").openChatRoomScreenShow(rid as number);
    },
    [lamp, lamp, pier],
  );
  await expect(page.getByRole("heading", { name: "码头" })).toBeVisible();
  await expect.poll(async () => (await service.call("roomNow", { rid: pier as number })).visitors).toEqual([guest.uid]);
  // The service may learn late that he has left, so both earlier rooms are polled until empty.
  for (const left of [rid, lamp as number])
    await expect.poll(async () => (await service.call("roomNow", { rid: left })).visitors).toEqual([]);
  await goBack(page);
  await expect(page.getByRole("heading", { name: "码头" })).toHaveCount(0);
  await expect(backToRoom(page)).toContainText("码头");
});

test("a user who logs out leaves his room and its pages without being asked", async ({ service }) => {
  const { rid, page } = await openRoomSeated(service, "?gallery");
  await page.evaluate(() => void gallery.stack.push("/gallery", {}));
  await expect(backToRoom(page)).toBeVisible();
  await page.evaluate(() => void gallery.Session.logout());
  await expect(backToRoom(page)).toHaveCount(0);
  await expect(page).toHaveURL(({ pathname }) => pathname === "/");
  await expect.poll(async () => (await service.call("roomNow", { rid })).visitors).toEqual([]);
});

import type { Page } from "@playwright/test";
import { expect, test } from "../journey";
import { seated } from "./seated";

test.use({ dev: true });
test.setTimeout(60_000); // the first page is put together while it loads

const backToRoom = (page: Page) => page.getByRole("button", { name: /^回到/ });
/** As a tap somewhere in the app would. */
const run = (page: Page, module: string, code: string) => page.evaluate(`import("/src/${module}").then((it) => { ${code} })`);

test("another room takes the place of the room and of what lay on it; the last wish counts", async ({ service }) => {
  const { rid, guest, page } = await seated(service);
  const others = await Promise.all(["灯塔", "码头"].map((name) => service.call("room", { owner: guest.uid, name })));
  await run(page, "toolkit/stack.ts", `it.stack.push("/gallery", {})`);
  await expect(backToRoom(page)).toBeVisible();

  const [lamp, pier] = others.map((other) => other.rid);
  const open = `it.getManager("room").openChatRoomScreenShow`;
  await run(page, "base/managers.ts", `${open}(${lamp}); ${open}(${lamp}); ${open}(${pier});`);
  await expect(page.getByRole("heading", { name: "码头" })).toBeVisible();
  await expect.poll(async () => (await service.call("roomNow", { rid: pier as number })).visitors).toEqual([guest.uid]);
  for (const left of [rid, lamp as number]) expect((await service.call("roomNow", { rid: left })).visitors).toEqual([]);
  await page.goBack();
  await expect(page.getByRole("heading", { name: "码头" })).toHaveCount(0);
  await expect(backToRoom(page)).toContainText("码头");
});

test("who logs out leaves the room and its pages, without a question", async ({ service }) => {
  const { rid, page } = await seated(service);
  await run(page, "toolkit/stack.ts", `it.stack.push("/gallery", {})`);
  await expect(backToRoom(page)).toBeVisible();
  await run(page, "base/Session.ts", "it.Session.logout()");
  await expect(backToRoom(page)).toHaveCount(0);
  await expect(page).toHaveURL(({ pathname }) => pathname === "/");
  await expect.poll(async () => (await service.call("roomNow", { rid })).visitors).toEqual([]);
});

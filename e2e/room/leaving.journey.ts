import type { Page } from "@playwright/test";
import { expect, test } from "../journey";
import { openRoomSeated } from "./openRoomSeated";

const isOutside = (page: Page) => expect(page.getByRole("log")).toHaveCount(0);

test("a user who is kicked out of a room reads why, and cannot enter again", async ({ service }) => {
  const { rid, host, guest, page } = await openRoomSeated(service);
  await service.call("member", { rid, uid: host.uid, act: "kickout", to: guest.uid });
  await expect(page.getByText("你已被踢出房间")).toBeVisible();
  await isOutside(page);
  await page.goto(`${service.address}/room/${rid}`);
  await expect(page.getByText("你已被踢出房间，请稍后再来")).toBeVisible();
});

test("a room that is closed sends all users out", async ({ service }) => {
  const { rid, host, page } = await openRoomSeated(service);
  await service.call("member", { rid, uid: host.uid, act: "close" });
  await expect(page.getByText("本房间已被关闭")).toBeVisible();
  await isOutside(page);
});

test("a private room has a seat for each guest, and a guest who loses his seat has to leave", async ({ service }) => {
  const [host, guest, late] = [await service.person(), await service.person({ name: "阿哲" }), await service.person()];
  const { rid } = await service.call("room", { owner: host.uid, property: "private", seats: 2 });
  const page = await guest.open(`/room/${rid}`);
  await expect(page.getByRole("button", { name: "1号麦" })).toContainText("阿哲");
  await expect((await late.open(`/room/${rid}`)).getByText("房间已经坐满了")).toBeVisible();
  await service.call("member", { rid, uid: host.uid, act: "stand", to: guest.uid });
  await expect(page.getByText("个人房里没有旁听席，你没有麦位，已离开房间")).toBeVisible();
  await isOutside(page);
  await expect.poll(async () => (await service.call("roomNow", { rid })).visitors).toEqual([]);
});

test("a room reconnects by itself, with the user's seat and what he has missed, and his voice is not interrupted", {
  tag: "@plain",
}, async ({ service }) => {
  const { rid, host, guest, page } = await openRoomSeated(service);
  await service.call("member", { rid, uid: host.uid, act: "enter" });
  await expect(page.locator("[data-speaks=true]")).toBeVisible();
  let voices = 0;
  page.on("websocket", (line) => void (voices += Number(line.url().endsWith("/voice"))));
  await service.call("cut", { port: "room", ms: 700 });
  await service.call("member", { rid, uid: host.uid, act: "sit", position: 0 });
  await expect(page.getByRole("button", { name: `房主位 ${host.account.name}` })).toBeAttached();
  const { seats, visitors } = await service.call("roomNow", { rid });
  expect(seats[2]?.uid).toBe(guest.uid);
  expect(visitors).toHaveLength(2);
  expect(voices).toBe(0);
});

test("a user who reloads a room keeps his seat, and is heard only once he wants it", async ({ service }) => {
  const { rid, guest, page } = await openRoomSeated(service);
  await page.reload();
  await expect(page.getByRole("button", { name: "开麦" })).toBeVisible();
  expect((await service.call("roomNow", { rid })).seats[2]?.uid).toBe(guest.uid);
});

test("a user who opens his room on a second phone leaves it on the first one", async ({ service }) => {
  const { rid, guest, page } = await openRoomSeated(service);
  const second = await guest.open(`/room/${rid}`);
  await expect(second.getByRole("button", { name: "2号麦" })).toContainText("阿哲");
  await isOutside(page);
  expect((await service.call("roomNow", { rid })).visitors).toEqual([guest.uid]);
});

test("a user enters a locked room with the last digit of its password", async ({ service }) => {
  const [host, guest] = [await service.person(), await service.person()];
  const { rid } = await service.call("room", { owner: host.uid, password: "2468" });
  const page = await guest.open(`/room/${rid}`);
  const field = page.getByRole("textbox");
  await field.fill("1111");
  await expect(page.getByText("密码错误")).toBeVisible();
  await field.fill("2468");
  await expect(page.getByRole("button", { name: "1号麦" })).toBeVisible();
});

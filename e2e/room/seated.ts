/*
 * Opens a stranger's room for a named guest and seats him with a click; it returns once his name
 * shows on seat 2, so callers can rely on it.
 */
import { expect, type Service } from "../journey";

/** Somebody sits in a room of another one. */
export async function seated(service: Service) {
  const [host, guest] = [await service.person(), await service.person({ name: "阿哲" })];
  const { rid } = await service.call("room", { owner: host.uid, name: "小屋" });
  const page = await guest.open(`/room/${rid}`);
  await page.getByRole("button", { name: "2号麦" }).click();
  await expect(page.getByRole("button", { name: "2号麦" })).toContainText("阿哲");
  return { rid, host, guest, page };
}

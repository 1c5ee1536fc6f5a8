import { expect, type Service } from "../journey";

/** Opens another user's room for a guest, who takes a seat. */
export async function openRoomSeated(service: Service, query = "") {
  const [host, guest] = [await service.person(), await service.person({ name: "阿哲" })];
  const { rid } = await service.call("room", { owner: host.uid, name: "小屋" });
  const page = await guest.open(`/room/${rid}${query}`);
  await page.getByRole("button", { name: "2号麦" }).click();
  await expect(page.getByRole("button", { name: "2号麦" })).toContainText("阿哲");
  return { rid, host, guest, page };
}

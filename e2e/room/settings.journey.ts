import { expect, test } from "../journey";

test("a host's settings for his room reach his guest, who cannot change them", async ({ service }) => {
  const [host, guest] = [await service.person({ name: "阿柚" }), await service.person({ name: "阿哲" })];
  const { rid } = await service.call("room", { owner: host.uid });
  const [mine, his] = [await host.open(`/room/${rid}`), await guest.open(`/room/${rid}`)];
  await his.getByRole("button", { name: "1号麦" }).tap();
  const set = async (...choices: string[]) => {
    await expect(mine.getByRole("dialog")).toHaveCount(0); // the last sheet has closed
    await mine.getByRole("button", { name: "房间操作" }).tap();
    for (const choice of choices) await mine.getByRole("dialog").getByText(choice, { exact: true }).tap();
  };

  await set("倒计时", "1分钟");
  await expect(his.getByRole("timer")).toHaveText(/00:[1-5]\d/);
  await set("停止计时");
  await expect(his.getByRole("timer")).toHaveCount(0);

  await set("主题样式", "系统配置");
  await mine.getByRole("switch", { name: "显示房主位" }).tap();
  await expect(his.getByRole("button", { name: "房主 阿柚" })).toBeVisible();
  await expect(his.getByRole("button", { name: "1号麦" })).toContainText("阿哲");

  await his.getByRole("button", { name: "房间操作" }).tap();
  await expect(his.getByRole("dialog").getByText("冲人气")).toBeVisible();
  await expect(his.getByRole("dialog").getByText("主题样式")).toHaveCount(0);
});

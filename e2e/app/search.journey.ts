import { expect, goBack, test } from "../journey";

test("people and families are found by part of their name or by number, and visited in their rooms", async ({ service }) => {
  const [me, host, fan] = [
    await service.person(),
    await service.person({ name: "月下独酌" }),
    await service.person({ name: "江上清风月" }),
  ];
  const { rid } = await service.call("room", { owner: host.uid, name: "独酌小馆" });
  await service.call("member", { uid: host.uid, rid, act: "enter" });
  await service.call("group", { id: 900_123, name: "月光宝盒", owner: me.uid, members: [me.uid] });

  const page = await me.open();
  await page.getByRole("button", { name: "搜索" }).click();
  const field = page.getByPlaceholder("搜索ID/昵称");
  await expect(field).toBeFocused();
  const asked: (string | null)[] = [];
  page.on("request", (request) => {
    if (request.url().includes("search/user")) asked.push(new URLSearchParams(request.postData() ?? "").get("k"));
  });
  await field.pressSequentially("月", { delay: 50 });
  const found = (name: string) => page.getByRole("article").filter({ hasText: name });
  await expect(found("月光宝盒")).toContainText("已加入");
  await expect(found("江上清风月")).toBeVisible();

  await found("月下独酌").getByRole("button", { name: "关注" }).click();
  await found("月下独酌").getByRole("button", { name: "踩房" }).click();
  await expect.poll(async () => (await service.call("roomNow", { rid })).visitors).toContain(me.uid);
  await goBack(page);

  await page.getByRole("button", { name: "清空" }).click();
  await expect(page.getByRole("article")).toHaveCount(0);
  await expect(field).toBeFocused();
  await field.pressSequentially(`${fan.uid}`, { delay: 20 });
  await expect(page.getByRole("article")).toHaveCount(1);
  await expect(found("江上清风月")).toBeVisible();
  await field.fill("酌小馆"); // a room's name finds its host
  await expect(found("月下独酌")).toBeVisible();
  expect(asked).toEqual(["月", `${fan.uid}`, "酌小馆"]);
});

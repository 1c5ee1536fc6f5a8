import { fingerOn } from "../finger";
import { expect, type Service, test } from "../journey";
import { drawnColorsAt } from "./drawnColorsAt";

/** Four players, of whom the first two have phones. The first one's turn begins. */
async function table(service: Service) {
  const people = await Promise.all(["阿柚", "阿哲", "北岛", "桃桃"].map((name) => service.person({ name })));
  const [host, guest] = people as [(typeof people)[0], (typeof people)[0]];
  const { rid } = await service.call("room", { owner: host.uid, type: "guess", background: "guess" });
  for (const { uid } of people) {
    await service.call("member", { rid, uid, act: "enter" });
    await service.call("member", { rid, uid, act: "sit" });
  }
  const [page, other] = [await host.open(`/room/${rid}`), await guest.open(`/room/${rid}`)];
  await other.setViewportSize({ width: 360, height: 780 });
  await page.getByRole("button", { name: "开始", exact: true }).click();
  await service.call("clock", { shift: 3100 });
  await expect(other.getByText("正在选词...")).toBeVisible();
  await service.call("clock", { shift: -45_000 }); // gives the drawer more time to choose a word, because a busy machine is slow
  return { rid, people, page, other };
}

test("a drawing looks the same on another phone, where a player guesses its word", { tag: "@plain" }, async ({ service }) => {
  const { rid, people, page, other } = await table(service);
  const words = page.locator("section", { hasText: "选词作画" }).last().getByRole("button");
  await expect(words).toHaveCount(5);
  await page.reload(); // the drawer's turn goes on
  await expect(words).toHaveCount(5);
  await service.call("fault", { path: "roomguess/gettext", answer: "cut", times: 3 });
  await page.getByRole("button", { name: "换下一组" }).click();
  await expect(page.locator("section[aria-busy=false]", { hasText: "选词作画" })).toBeVisible();
  await page.getByRole("button", { name: "换下一组" }).click();
  await expect(words).toHaveCount(4); // the words can be changed only once
  const word = (await words.first().textContent()) ?? "";
  await words.first().click();
  await expect(page.getByText(`描述词：${word}`)).toBeVisible();
  await expect(other.getByText(`提示词：${word.length}个字`)).toBeVisible();

  const board = await page.locator("canvas").last().boundingBox();
  if (!board) throw new Error("No board");
  const at = (x: number, y: number): [number, number] => [board.x + (board.width * x) / 100, board.y + (board.height * y) / 100];
  const finger = await fingerOn(page);
  await finger.tap(...at(70, 20)); // draws nothing, as after a double tap on the word
  await finger.tap(...at(80, 20));
  await page.getByRole("button", { name: "画笔" }).click();
  await page.getByRole("button", { name: "4号", exact: true }).click();
  const color = page.getByRole("button", { name: "颜色" });
  const last = page.getByRole("button", { name: "#976998" });
  await color.click();
  await expect(last).toBeInViewport({ ratio: 1 });
  await page.getByRole("button", { name: "#242528" }).click();
  await finger.tap(...at(20, 20));
  await finger.down(...at(10, 50)); // over the right edge, down outside the board, and back
  await finger.move(at(10, 50), at(90, 50), 150);
  for (const place of [at(90, 50), at(104, 50), at(104, 80), at(90, 80)]) await finger.rest(...place);
  await finger.move(at(90, 80), at(50, 80), 100);
  await finger.up();
  await page.getByRole("button", { name: "橡皮" }).click();
  await color.click();
  await finger.tap(...at(60, 50)); // the tap only closes the colours, and draws nothing
  await expect(last).toHaveCount(0);
  await color.click();
  await finger.swipe(at(40, 35), at(40, 65), 100);
  await expect(last).toHaveCount(0);
  const places = [
    [20, 20],
    [20, 27],
    [30, 50],
    [40, 50],
    [60, 50],
    [60, 80],
    [97, 65],
    [70, 20],
    [80, 20],
  ] as [number, number][];
  const seen = ["36 36 40", "", "36 36 40", "", "36 36 40", "36 36 40", "", "", "36 36 40"];
  await expect.poll(() => drawnColorsAt(page, ...places)).toEqual(seen);
  await expect.poll(() => drawnColorsAt(other, ...places)).toEqual(seen);
  await page.getByRole("button", { name: "撤销" }).click();
  await expect.poll(() => drawnColorsAt(other, [40, 50])).toEqual(["36 36 40"]);
  await page.reload(); // the drawer keeps his drawing
  await expect.poll(() => drawnColorsAt(page, [20, 20], [40, 50])).toEqual(["36 36 40", "36 36 40"]);
  await page
    .locator("canvas")
    .first()
    .evaluate((canvas: HTMLCanvasElement) => {
      canvas.getContext("2d")?.reset(); // as after a crash of the browser's GPU process
      canvas.dispatchEvent(new Event("contextrestored"));
    });
  await expect.poll(() => drawnColorsAt(page, [20, 20], [40, 50])).toEqual(["36 36 40", "36 36 40"]);

  const write = async (text: string) => {
    await other.getByRole("button", { name: "发言" }).click();
    await other.getByPlaceholder("说点什么").fill(text);
    await other.getByRole("button", { name: "发送" }).click();
    await expect(other.getByPlaceholder("说点什么")).toHaveCount(0);
  };
  await write("不知道");
  const second = page.getByRole("listitem").filter({ has: page.getByRole("button", { name: "2号麦" }) });
  await expect(second).toContainText("不知道");
  await write(word);
  await expect(second).toContainText("+3");
  await expect(page.getByRole("log")).toContainText("阿哲 猜对了！");
  await expect(page.getByRole("log")).not.toContainText(word);
  // The drawer can neither speak nor write, also after a reload.
  for (const name of ["开麦", "发言"]) await expect(page.getByRole("button", { name })).toBeDisabled();

  for (const { uid } of people.slice(2)) await service.call("guess", { rid, uid, act: "write", text: word });
  await service.call("clock", { shift: 2100 });
  await expect(other.getByRole("dialog")).toContainText(`答案：${word}`);
  await other.getByRole("button", { name: "点赞" }).click();
  await expect(page.locator("[role=log]")).toContainText("阿哲 觉得画得真棒，点了个赞");

  await other.keyboard.press("Escape");
  await other.getByRole("button", { name: "发言" }).click();
  await other.getByPlaceholder("说点什么").fill("我画飞机");
  await service.call("clock", { shift: 12_100 });
  await expect(other.getByText("选词作画")).toBeVisible();
  await expect(other.getByPlaceholder("说点什么")).toHaveCount(0); // the other player's turn to draw has begun
});

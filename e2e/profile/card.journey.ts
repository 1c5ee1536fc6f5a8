/*
 * Opens the card of a user from his seat and from his line in the chat, as a guest and as the
 * host. The seats and messages of others are set by direct calls, while the taps happen in two
 * browsers. The profile request is held back at first, to see what the card shows without it.
 */
import { expect, goBack, test } from "../journey";

test("a tap on a portrait in a room opens a card, where a guest follows that user and the host removes him", async ({
  service,
}) => {
  const [host, guest] = [
    await service.person({ name: "阿柚", title: 4 }),
    await service.person({ name: "阿哲", sign: "说上分就上分" }),
  ];
  const { rid } = await service.call("room", { owner: host.uid });
  for (const { uid } of [host, guest]) await service.call("member", { rid, uid, act: "enter" });
  await service.call("member", { rid, uid: guest.uid, act: "sit", position: 2 });

  const ann = await service.person({ name: "安安" });
  const page = await ann.open(`/room/${rid}`);
  // A placeholder until the promise below is made. Its function runs at once and puts the real
  // resolver here.
  let answer = () => {};
  const held = new Promise<void>((done) => (answer = done));
  // Holds the profile request until `answer` is called, so the name on the card must come from
  // what the room already knows.
  await page.route("**/profile/home/**", (route) => held.then(() => route.continue()));
  const asked = page.waitForRequest("**/profile/home/**");
  await page.getByRole("button", { name: "2号麦 阿哲" }).click();
  const card = page.getByRole("dialog");
  await expect(card.getByRole("heading", { name: "阿哲" })).toBeVisible();
  // Makes sure that a request was really sent and held before it is let go.
  await asked;
  answer();
  await expect(card.getByText("说上分就上分")).toBeVisible();
  await expect(card.getByRole("button", { name: "踢出" })).toHaveCount(0);
  await service.call("fault", { path: "friend/follow", answer: 500 });
  await card.getByRole("button", { name: "关注" }).click();
  await expect(page.getByRole("status")).toBeVisible();
  // The second tap must not undo the first: the button has to end as 已关注.
  await card.getByRole("button", { name: "关注" }).dblclick();
  await expect(card.getByRole("button", { name: "已关注" })).toBeVisible();

  const hostPage = await host.open(`/room/${rid}`);
  await service.call("member", { rid, uid: guest.uid, act: "write", text: "大家好" });
  await hostPage.getByText("大家好").click();
  await hostPage.getByRole("button", { name: "踢出" }).click();
  await hostPage.getByRole("button", { name: "10分钟" }).click();
  await expect(page.getByRole("button", { name: "2号麦 阿哲" })).toHaveCount(0);
  await goBack(hostPage);
  // She has no seat, so the host reaches her card through her line in the chat.
  await service.call("member", { rid, uid: ann.uid, act: "write", text: "下次再来" });
  await hostPage.getByRole("button", { name: "安安：下次再来" }).click();
  await expect(hostPage.getByRole("dialog", { name: "安安" })).toBeVisible(); // the name loads after the card has opened
});

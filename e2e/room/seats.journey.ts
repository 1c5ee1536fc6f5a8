/*
 * Checks how seats are taken, given, timed and left, above all when a tap and a change come close
 * together. Pages of a guest and a host are compared with the seats that `roomNow` reports, and
 * some tests count the `joinMic` requests to prove that a tap sent nothing. `tapAsItShows` has to
 * be awaited before the change is caused, since it first sets up a watch; the handle it returns
 * tells afterwards when the tap took place.
 */
import type { Locator } from "@playwright/test";
import { fingerOn } from "../finger";
import { expect, test } from "../journey";

/** Taps what takes a control's place at the very moment when it shows `next`, as a finger does that was already on its way. */
const tapAsItShows = (control: Locator, next: string) =>
  control.evaluateHandle((control, next) => {
    // Watches the surrounding list and not the control itself, which may be replaced by a new
    // element when it changes.
    const list = control.closest("ol, footer") ?? control;
    // This collection is live, so after a change the same index gives the button that has moved
    // into the old one's place.
    const buttons = list.getElementsByTagName("button");
    const place = [...buttons].indexOf(control as HTMLButtonElement);
    const tapped = new Promise<void>((done) => {
      const watch = new MutationObserver(() => {
        const button = buttons[place];
        // Reads the whole list item if there is one, because the new text may stand beside the
        // button. When no button is left at that place, it goes on waiting.
        if (!(button?.closest("li") ?? button)?.textContent.includes(next)) return;
        // Stops watching before the click, since the click may change the list again and would
        // then cause another one. The observer runs before the browser paints, so no user could be
        // quicker.
        watch.disconnect();
        button?.click();
        done();
      });
      watch.observe(list, { subtree: true, childList: true, characterData: true });
    });
    // Wrapped in an object on purpose: `evaluateHandle` waits for a promise that is returned bare,
    // and the test could then never cause the change that settles it.
    return { tapped };
  }, next);

test("a host's changes to a seat reach its guest, and do not interrupt the emote that plays there", async ({ service }) => {
  const [host, guest] = [await service.person({ name: "阿柚" }), await service.person({ name: "阿哲" })];
  const { rid } = await service.call("room", { owner: host.uid });
  await service.call("cut", { port: "room", ms: 2000 }); // the guest taps before his phone is connected
  const page = await guest.open(`/room/${rid}`);
  const seat = page.getByRole("button", { name: "2号麦" });
  const wishes: string[] = [];
  page.on("request", (request) => request.url().includes("joinMic") && wishes.push(request.url()));
  // Keeps the first request open for 300 ms, so that the second tap of the double click falls into
  // that time; one recorded request shows that it was ignored.
  await service.call("fault", { path: "room/joinMic", delay: 300 });
  await seat.dblclick();
  await expect(seat).toContainText("阿哲");
  expect(wishes).toHaveLength(1);

  const hostPage = await host.open(`/room/${rid}`);
  const choose = async (...labels: string[]) => {
    await expect(hostPage.getByRole("dialog")).toHaveCount(0); // the last sheet has closed
    await hostPage.getByRole("button", { name: "2号麦" }).click();
    for (const name of labels) await hostPage.getByRole("button", { name }).click();
  };
  await hostPage.getByRole("button", { name: "2号麦 阿哲" }).waitFor();
  const extra = { emote: "dance_new", emote_sender: guest.uid, emote_position: 4 };
  const notice = page.getByText("你已被禁麦");
  // Tries again, because on a busy machine the emote may end before the guest reads the notice.
  await expect(async () => {
    // On a further attempt the notice of the previous one must have gone, or it would be taken for
    // the new one.
    await expect(notice).toHaveCount(0);
    await service.call("member", { rid, uid: guest.uid, act: "write", text: "跳舞", extra });
    // Holds the very picture that is playing. If the change to the seat drew it anew, an equal
    // picture would be visible, but this one would no longer be connected.
    const emote = await seat.locator("img[src^=blob]").elementHandle();
    await service.call("member", { rid, uid: host.uid, act: "opMic", op: "forbiddenMic", position: 2 });
    await expect(notice).toBeVisible();
    expect(await emote?.evaluate((picture) => picture.isConnected)).toBe(true);
  }).toPass();
  await service.call("member", { rid, uid: host.uid, act: "opMic", op: "unforbiddenMic", position: 2 });
  await expect(page.getByText("你的禁麦已解除，开麦后大家才能听到你")).toBeVisible();
  await expect(page.getByRole("button", { name: "开麦" })).toBeVisible();
  await expect(seat.locator("img[src^=blob]")).toHaveCount(0);

  await choose("计时", "3分钟");
  // Three minutes are 180 seconds; the pattern accepts 189 down to 170, so the page has about ten
  // seconds to show the timer.
  await expect(seat.getByRole("timer")).toHaveText(/^1[78]\dS$/);
  await choose("踢出房间", "10分钟");
  await expect(page.getByText("你已被踢出房间")).toBeVisible();
  await expect(hostPage.getByRole("button", { name: "2号麦" })).not.toContainText("阿哲");
});

test("users queue for a seat, and the host gives it to them", async ({ service }) => {
  const [host, ann, ben] = [
    await service.person(),
    await service.person({ name: "安安" }),
    await service.person({ name: "小北" }),
  ];
  const { rid } = await service.call("room", { owner: host.uid, mode: "lock" });
  await service.call("member", { rid, uid: ben.uid, act: "enter" });
  await service.call("member", { rid, uid: ben.uid, act: "queue" });
  const [page, hostPage] = [await ann.open(`/room/${rid}`), await host.open(`/room/${rid}`)];
  await page.getByRole("button", { name: "3号麦" }).click();
  await page.getByRole("button", { name: "确定" }).click();
  // 小北 queued first through the service, and the list has to keep that order.
  await expect(page.getByRole("listitem").filter({ hasText: "刚刚" })).toHaveText([/小北/, /安安/]);

  await hostPage.getByRole("button", { name: "2人排麦" }).click();
  await hostPage.getByRole("listitem").filter({ hasText: "小北" }).getByRole("button").click();
  // The open queue may cover the seat, so it is enough that it is in the page.
  await expect(hostPage.getByRole("button", { name: "1号麦 小北" })).toBeAttached();
  await expect(page.getByRole("listitem").filter({ hasText: "刚刚" })).toHaveText([/安安/]);
  await page.getByRole("button", { name: "取消排麦" }).click();
  await expect(page.getByText("已取消排麦")).toBeVisible();
  await expect(hostPage.getByText("还没有排队上麦的人")).toBeVisible();

  await page.getByRole("button", { name: "3号麦" }).click();
  await page.getByRole("button", { name: "确定" }).click();
  await hostPage.getByRole("listitem").filter({ hasText: "安安" }).getByRole("button").click();
  await expect(page.getByText("你被抱上麦了，开麦后大家才能听到你")).toBeVisible();
  // She asked at seat 3 but gets 2, the next one free after 小北 took 1.
  await expect(page.getByRole("button", { name: "2号麦 安安" })).toBeVisible(); // no list covers the seats
});

test("a host with a place beside eight seats speaks there, and can leave a guest's seat", async ({ service }) => {
  // Seven emoji with six joiners between them, as one unbroken piece, to test the layout on the
  // narrow screen below.
  const name = Array(7).fill("🍉").join("\u200d"); // joined emoji have no place for a line break
  const host = await service.person({ name });
  const { rid } = await service.call("room", { owner: host.uid, seats: 8 });
  const page = await host.open(`/room/${rid}`, { viewport: { width: 320, height: 640 } });
  const choose = (name: string) => page.getByRole("dialog").getByRole("button", { name }).tap();
  const taken = async () => (await service.call("roomNow", { rid })).seats.filter(({ uid }) => uid).length;

  await page.getByRole("button", { name: "3号麦" }).tap();
  await choose("自己上麦");
  await expect(page.getByRole("button", { name: "闭麦" })).toBeVisible();
  // Tapping seat 3 gave the host his own place beside the seats, so none of the eight is taken.
  expect(await taken()).toBe(0);

  // With eight seats the labels run one ahead of the positions: position 4 is 5号麦.
  await service.call("member", { rid, uid: host.uid, act: "sit", position: 4 });
  const seat = page.getByRole("button", { name: `5号麦 ${name}` });
  await expect(seat).toBeVisible();
  const row = await page.getByRole("button", { name: /^[5-8]号麦/ }).all();
  const tops = await Promise.all(row.map(async (one) => (await one.boundingBox())?.y));
  // Equal upper edges leave a single value in the set, so the long name has not pushed any of
  // seats 5 to 8 out of line.
  expect(new Set(tops).size).toBe(1);
  await seat.tap();
  await choose("下麦旁听");
  await expect(page.getByRole("button", { name: "上麦" })).toBeVisible();
  await expect.poll(taken).toBe(0);
});

test("a user with a seat can mute himself before the late response to his tap has arrived", async ({ service }) => {
  const [host, ann] = [await service.person(), await service.person({ name: "阿柚" })];
  const { rid } = await service.call("room", { owner: host.uid });
  const page = await ann.open(`/room/${rid}`);
  await page.evaluate(() => {
    const { fetch } = window;
    window.fetch = async (...asked) => {
      const answer = await fetch(...asked);
      // The service has handled the request by then; just the page learns of it four seconds
      // later, which leaves time to tap 闭麦 before that.
      if (`${asked[0]}`.includes("room/joinMic")) await new Promise((done) => setTimeout(done, 4000));
      return answer;
    };
  });
  await page.getByRole("button", { name: "上麦" }).dblclick();
  await page.getByRole("button", { name: "闭麦" }).click();
  await expect(page.getByRole("button", { name: "开麦" })).toBeVisible();
});

test("a finger that goes on tapping a room's card takes no seat in the room", async ({ service }) => {
  const [host, ann] = [await service.person({ name: "阿柚" }), await service.person()];
  const { rid } = await service.call("room", { owner: host.uid, name: "睡不着来聊", type: "king", seats: 8 });
  const hostPage = await host.open(`/room/${rid}`);
  // The seat is measured on the host's page, but the taps go to the same point on the other page,
  // where the list of rooms is still open. Taps that go on after the room has opened would
  // therefore hit the seat.
  const seat = (await hostPage.getByRole("button", { name: "5号麦" }).boundingBox()) ?? { x: 0, y: 0 };
  const page = await ann.open("/");
  await page.getByRole("tab", { name: "广场" }).tap();
  await page.getByRole("listitem").filter({ hasText: "睡不着来聊" }).waitFor();
  await (await fingerOn(page)).tapOn(seat.x + 30, seat.y + 20, 16, 300);
  await expect(page.getByRole("heading", { name: "睡不着来聊" })).toBeVisible();
  expect((await service.call("roomNow", { rid })).seats.map(({ uid }) => uid)).not.toContain(ann.uid);
});

test("a tap on a seat, a button or a queued user that changes at this moment has no effect, and the next one has", async ({
  service,
}) => {
  const [host, ann, ben, cem] = [
    await service.person(),
    await service.person({ name: "安安" }),
    await service.person({ name: "小北" }),
    await service.person({ name: "阿哲" }),
  ];
  const { rid } = await service.call("room", { owner: host.uid });
  await service.call("member", { rid, uid: ben.uid, act: "enter" });
  await service.call("member", { rid, uid: ben.uid, act: "sit", position: 2 });
  const page = await ann.open(`/room/${rid}`);
  const wishes: string[] = [];
  page.on("request", (request) => request.url().includes("joinMic") && wishes.push(request.url()));
  const seat = page.getByRole("button", { name: "2号麦" });
  await expect(seat).toContainText("小北");
  // The finger waits at 小北's seat, and its tap lands at the moment when he stands up and the seat
  // shows its number. That tap must not seat 安安.
  let finger = await tapAsItShows(seat, "2号麦");
  await service.call("member", { rid, uid: ben.uid, act: "stand" });
  await finger.evaluate(({ tapped }) => tapped);
  await page.getByRole("button", { name: "3号麦" }).tap();
  await expect(page.getByRole("button", { name: "3号麦 安安" })).toBeVisible();
  // One request, from the deliberate tap on seat 3, so the tap on the changing seat has sent none.
  expect(wishes).toHaveLength(1);

  const queue = await service.call("room", { owner: host.uid, mode: "lock" });
  for (const { uid } of [ben, cem]) {
    await service.call("member", { rid: queue.rid, uid, act: "enter" });
    await service.call("member", { rid: queue.rid, uid, act: "queue" });
  }
  const hostPage = await host.open(`/room/${queue.rid}`);
  await hostPage.getByRole("button", { name: "2人排麦" }).tap();
  const first = hostPage.getByRole("listitem").filter({ hasText: "刚刚" }).first();
  await expect(first).toContainText("小北");
  // When 小北 leaves, 阿哲 moves up into the first row, and the tap meant for 小北 hits him. He must not
  // get a seat by it.
  finger = await tapAsItShows(first.getByRole("button"), "阿哲");
  await service.call("member", { rid: queue.rid, uid: ben.uid, act: "leave" });
  await finger.evaluate(({ tapped }) => tapped);
  const { seats } = await service.call("roomNow", { rid: queue.rid });
  expect(seats.map(({ uid }) => uid)).not.toContain(cem.uid);
  // `first` is looked up anew at each use, so it now means the row of 阿哲, and this tap counts.
  await first.getByRole("button").tap();
  await expect(hostPage.getByRole("button", { name: "1号麦 阿哲" })).toBeAttached();

  // The same place in the footer turns from muting into taking a seat once the host makes 安安 stand
  // up.
  finger = await tapAsItShows(page.getByRole("button", { name: "闭麦" }), "上麦");
  await service.call("member", { rid, uid: host.uid, act: "stand", to: ann.uid });
  await finger.evaluate(({ tapped }) => tapped);
  await page.getByRole("button", { name: "上麦" }).tap();
  await expect(page.getByRole("button", { name: "闭麦" })).toBeVisible();
  // The second request comes from the deliberate tap on 上麦; the one at the moment of change has
  // added none.
  expect(wishes).toHaveLength(2);
});

/*
 * Tests the reading of a guest's fields into a banner, and then the queues of WelcomesModel. Fake
 * timers stand in for the time a large banner lasts, while small ones end only when a test calls
 * forget, as no component is there to do it.
 */
import { afterEach, expect, test, vi } from "vitest";
import { readWelcome } from "./Welcome";
import { WelcomesModel } from "./WelcomesModel";

afterEach(() => void vi.useRealTimers());

// Only the listed fields are compared. VIP level 6 is past the pair for 5 and gets 1500, and 31 is
// past the last pair and gets 3500.
test.each([
  [{ vip_new: 5 }, { isLarge: false, glides: false, pause: 1000 }],
  [
    { vip_new: 31, mounts: {} },
    { isLarge: false, glides: false, pause: 3500 },
  ],
  [
    { title: 3, vip_new: 6 },
    { isLarge: false, glides: true, pause: 1500 },
  ],
  [{ title: 3, mounts: { id: 12 } }, { isLarge: true }],
  [{ title: "4" }, { isLarge: true }],
  [
    { top_week: 2, top: 1 },
    { pause: 5000, glides: true, rank: expect.objectContaining({ text: "【周榜榜二】" }) },
  ],
  [{ top_month: 3, top: 1 }, { rank: expect.objectContaining({ text: "【月榜榜三】" }) }],
  [{ top_week: 4 }, { rank: undefined }],
])("the banner of a guest with %o", (extra, banner) => expect(readWelcome(extra)).toMatchObject(banner));

test("small banners show together, large ones one after the other, and other messages bring none", async () => {
  vi.useFakeTimers();
  const model = new WelcomesModel(new AbortController().signal);
  for (const name of ["a", "b"]) model.greet({ type: "walcome", name });
  for (const name of ["c", "d"]) model.greet({ type: "notify", name, title: 5 });
  model.greet({ type: "Notify", name: "e" });
  expect(model.small.map(({ name }) => name)).toEqual(["a", "b"]);
  const shown: (string | undefined)[] = [];
  // A turn lasts 750 + 5000 milliseconds, exactly one large banner, so the third finds none left.
  for (let turn = 0; turn < 3; turn++) {
    shown.push(model.large?.name);
    await vi.advanceTimersByTimeAsync(5750);
  }
  expect(shown).toEqual(["c", "d", undefined]);
});

test("a rush of guests shows two small banners, then those with a rank and the newest, and every large one", async () => {
  vi.useFakeTimers();
  const model = new WelcomesModel(new AbortController().signal);
  // Guests 1 and 2 fill both places. From guest 6 on each arrival drops the oldest waiting one
  // without a rank, so 7 stays and the queue ends as 7, 49, 50.
  for (let guest = 1; guest <= 50; guest++)
    for (const title of [0, 5]) model.greet({ type: "notify", name: `${guest}`, title, top_week: guest === 7 ? 1 : 0 });
  expect(model.small.map(({ name }) => name)).toEqual(["1", "2"]);
  // Loops over a copy, because forget removes from model.small and refills it at once.
  for (const welcome of [...model.small]) model.forget(welcome);
  expect(model.small.map(({ name }) => name)).toEqual(["7", "49"]);
  const shown = [];
  for (; model.large; await vi.advanceTimersByTimeAsync(5750)) shown.push(model.large.name);
  expect(shown).toEqual(Array.from({ length: 50 }, (_, at) => `${at + 1}`));
});

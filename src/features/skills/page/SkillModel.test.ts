/*
 * Checks that `SkillModel` keeps the chosen option, its ratings and the ordered `cid` in step, and
 * when it loads the skill again. `page` builds a model on a made-up stack entry, and its ratings
 * requests wait in `answers` until a test gives or fails them. That lets a test decide in which
 * order the answers arrive.
 */
import { observable, runInAction } from "mobx";
import { beforeAll, expect, onTestFinished, test, vi } from "vitest";
import { eventCenter } from "../../../base/events";
import { registerManager } from "../../../base/managers";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import type { Entry } from "../../../toolkit/PageStack";
import type { SkillRef } from "../register";
import * as api from "../skillApi";
import { SkillModel } from "./SkillModel";

beforeAll(async () => {
  await Config.init();
  await Session.setValues({ uid: 5, token: "t" });
});

/**
 * A timer runs after the promise callbacks that are already queued, so answers given before it
 * have reached the model.
 */
const turn = () => new Promise((done) => setTimeout(done));

function page() {
  const answers = new Map<string, { give(count: number): void; fail(): void }>();
  vi.spyOn(api, "loadRatings").mockImplementation(
    (id) =>
      new Promise((done, fail) => {
        const give = (count: number) => done({ count, rows: [], tags: [] });
        // A second request for the same option replaces the first here, so `give` answers the
        // latest one.
        answers.set(id, { give, fail: () => fail(new Error("断线了")) });
      }),
  );
  // The options order 10 and 20 while the page itself has 11, so the ordered `cid` tells where it
  // came from.
  const ways = [1, 2].map((number) => ({ id: `${number}`, cid: number * 10, type: "text", count: 0, isCheapest: false }));
  const skill = { id: "1", cid: 11, name: "小北", ways, voice: { audioUrl: "", duration: 0 } } as unknown as api.Skill;
  // The spy may still hold calls from an earlier test, and the last test counts them from zero.
  const load = vi.spyOn(api, "loadSkill").mockClear().mockResolvedValue(skill);
  const openOrderScreen = vi.fn(async () => undefined);
  registerManager("order", { openOrderScreen });
  const args = { uid: 7, pid: 2, fromUid: 5, id: "" };
  const life = new AbortController();
  onTestFinished(() => life.abort());
  // `deep: false` keeps `top` the very object that was assigned. Otherwise MobX would convert the
  // plain entry, and a comparison with it would fail.
  const entry = { args, life: life.signal, stack: observable({ top: {} }, {}, { deep: false }) };
  const cover = (isCovered: boolean) => runInAction(() => (entry.stack.top = isCovered ? {} : entry));
  cover(false);
  const model = new SkillModel(entry as unknown as Entry<SkillRef>);
  /** The chosen order option, the number of its ratings, and the `cid` that is ordered. */
  const seen = async () => {
    await turn();
    model.invite();
    // Takes the latest order only, and leaves `order` undefined if there was none.
    const [[order] = []] = openOrderScreen.mock.calls.slice(-1) as unknown as [{ cid: number }][];
    return [model.choice?.id, model.choice?.ratings.value?.count, order?.cid];
  };
  return { model, answers, ways, seen, cover, load };
}

test("the chosen option is the one that is ordered, whichever ratings load last", async () => {
  const { model, answers, ways, seen } = page();
  await turn();
  const [first, second] = ways as [api.OrderOption, api.OrderOption];
  model.choose(second);
  model.choose(first);
  model.choose(second);
  answers.get("2")?.give(22);
  // The option that is no longer chosen answers last, and its 11 must not replace the 22.
  answers.get("1")?.give(11);
  expect(await seen()).toEqual(["2", 22, 20]);
  // The reload must keep the second option and ask for its ratings again, so 23 takes the place of
  // 22.
  await model.skill.reload();
  answers.get("2")?.give(23);
  expect(await seen()).toEqual(["2", 23, 20]);
});

test("a tap on the option that is already chosen orders the option's `cid`, not that of the page", async () => {
  const { model, answers, ways, seen } = page();
  await turn();
  answers.get("1")?.give(11);
  // The first 11 is the number of ratings given above, the second is the page's `cid`. Option 1
  // counts as chosen, but its own 10 is ordered only after a tap.
  expect(await seen()).toEqual(["1", 11, 11]);
  model.choose(ways[0] as api.OrderOption);
  expect(await seen()).toEqual(["1", 11, 10]);
});

test("an option whose ratings fail stays chosen, and a second tap loads them again; the page fails with the first ratings", async () => {
  const { model, answers, ways, seen } = page();
  await turn();
  answers.get("1")?.fail();
  await turn();
  expect(model.failure).toBe("断线了");
  await model.skill.reload();
  answers.get("1")?.give(11);
  await turn();
  expect(model.failure).toBeUndefined();
  const [, second] = ways as [api.OrderOption, api.OrderOption];
  model.choose(second);
  answers.get("2")?.fail();
  // The ratings have no value, yet the order still goes to 20 and the page itself shows no
  // failure.
  expect([await seen(), model.failure]).toEqual([["2", undefined, 20], undefined]);
  model.choose(second);
  answers.get("2")?.give(22);
  expect(await seen()).toEqual(["2", 22, 20]);
});

test("a covered page loads nothing when an order changes, and is up to date once it is visible again", async () => {
  const { cover, load } = page();
  cover(true);
  eventCenter.emit("Order.Change");
  // The one call comes from opening the page, so the event added none.
  expect(load).toHaveBeenCalledTimes(1);
  cover(false);
  // Uncovering makes up for the missed event with a single load.
  expect(load).toHaveBeenCalledTimes(2);
  eventCenter.emit("Order.Change");
  expect(load).toHaveBeenCalledTimes(3);
});

import { observable, runInAction } from "mobx";
import { expect, test, vi } from "vitest";
import { registerManager } from "../../../../../base/managers";
import { Session } from "../../../../../base/session/Session";
import { Entry, type PageStack } from "../../../../../toolkit/PageStack";
import type { PlayerSnapshot } from "../people";
import type { WolfGame } from "../WolfGame";
import { wolfApi } from "../wolfApi";
import { ChoiceModel } from "./ChoiceModel";
import { GrabModel } from "./GrabModel";
import { KillModel } from "./KillModel";

const shown = vi.hoisted(() => [] as string[]);
vi.mock("../../../../../kit/dialogs/Toast", () => ({
  Toast: { show: (text: string) => void shown.push(text) },
  showError: (error: Error) => void shown.push(error.message),
}));

const person = (position: number): PlayerSnapshot => ({
  position,
  uid: position + 1,
  name: "",
  icon: "",
  role: "none",
  isDead: false,
});
const users = [1, 2, 3].map(person);

/** Creates a dialog that ends in ten seconds. */
function entry<Args extends object>(args: Args) {
  const now = observable.box(0);
  const socket = { secondsUntil: (end: number) => Math.max(0, end - now.get()) };
  const stack = { entries: [{}, {}], drawn: [] } as unknown as PageStack;
  const dialog = new Entry<Args & { end: number; socket: typeof socket }>(
    stack,
    "/wolf",
    { ...args, end: 10, socket },
    {} as never,
  );
  return { dialog, pass: (seconds: number) => runInAction(() => now.set(now.get() + seconds)) };
}
const settled = () => new Promise((done) => setTimeout(done));

const act = {
  confirms: (model: ChoiceModel) => model.confirm.run(),
  "gives up": (model: ChoiceModel) => model.giveUp(),
  "waits too long": (_: ChoiceModel, pass: (seconds: number) => void) => pass(11),
} as const;

test.each([
  ["confirms", true, false, [2]],
  ["confirms", false, false, []],
  ["gives up", true, false, []],
  ["waits too long", true, false, []],
  ["confirms", true, true, [2]],
  ["waits too long", true, true, [2]],
  ["waits too long", false, true, []],
] as const)("a player who %s (has chosen: %o, waits for the response: %o) sends %o", async (deed, chooses, waits, sends) => {
  const sent: number[] = [];
  const send = async (uid: number, isLate = false) => {
    expect(dialog.ended).toBe(!waits || deed === "waits too long");
    expect(isLate).toBe(deed === "waits too long"); // a seer learns nothing from a late choice
    sent.push(uid);
  };
  const { dialog, pass } = entry({ title: "", stamp: "", users, send, waits });
  const model = new ChoiceModel(dialog as never);
  if (chooses) for (const user of [users[1], users[0]]) model.choose(user as PlayerSnapshot);
  pass(10);
  expect(dialog.ended).toBe(false); // 0 is shown for a second
  act[deed](model, () => pass(1));
  act.confirms(model);
  await settled();
  expect([sent, dialog.ended]).toEqual([sends, true]);
});

test("a wolf's taps are sent one by one, a refused one is taken back, and marks come only from the service", async () => {
  const sent: unknown[] = [];
  const kill = vi.spyOn(wolfApi, "kill").mockImplementation(async (_, uid, isKill) => {
    sent.push([uid, isKill]);
    return {} as never;
  });
  const game = observable({ kills: [] as WolfGame["kills"] });
  const hunt = (...kills: WolfGame["kills"]) => runInAction(() => (game.kills = kills));
  const { dialog } = entry({ users, wolves: [], game, count: 0, room: { rid: 7 } });
  const model = new KillModel(dialog as never);
  for (const uid of [2, 3, 3]) model.tap(uid);
  await settled();
  expect(sent.splice(0)).toEqual([
    [2, true],
    [3, true],
    [3, false],
  ]);
  kill.mockRejectedValueOnce(new Error("现在不能进行此操作"));
  model.tap(2);
  await settled();
  expect([model.chosen, shown.splice(0), model.huntersOf(2)]).toEqual([undefined, ["现在不能进行此操作"], []]);
  hunt({ wolf: 4, uid: 5, target: 2 }, { wolf: 6, uid: 7, target: 2 });
  expect(model.huntersOf(2)).toEqual([4, 6]);
  hunt();
  expect(model.huntersOf(2)).toEqual([]);
  kill.mockImplementationOnce(async () => {
    hunt({ wolf: 0, uid: Session.uid, target: 3 });
    throw new Error("网络错误"); // the service has counted the choice, and only the response was lost
  });
  model.tap(3);
  await settled();
  expect([model.chosen, shown.splice(0)]).toEqual([3, []]);
});

test("a role is requested at its price, also when the time runs out, and a random one is free", () => {
  const paid: unknown[] = [];
  registerManager("pay", { pay: async (purchase) => paid.push(purchase) > 0 });
  const grab = (choice?: number) => {
    const { dialog, pass } = entry({ offers: [{ role: "seer", price: 6 }], rid: 7, aid: 3, life: new AbortController().signal });
    const model = new GrabModel(dialog as never);
    const offer = model.offers[choice ?? -1];
    if (offer) model.choose(offer);
    pass(11);
    model.confirm();
    return [paid.splice(0), shown.splice(0)];
  };
  const wish = { way: "available", type: "wolf-role", money: 600, params: { rid: 7, role: "seer" }, about: "wolf-role 3 seer" };
  expect([grab(0), grab(1), grab()]).toEqual([
    [[wish], []],
    [[], []],
    [[], ["未抢身份，服务器将随机分配身份"]],
  ]);
});

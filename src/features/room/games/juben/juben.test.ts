/*
 * Checks the rules of the script game with requests and local queries replaced by spies. Small
 * helpers build seats, a script and a partial game, from which the tests derive steps, button
 * texts and the looks of seats. The later tests drive the API and two models, and compare both the
 * returned values and the toast. Replies queued with a `Once` method are used up in the order of
 * the calls, so the order of statements matters there.
 */
import { observable, runInAction } from "mobx";
import { expect, test, vi } from "vitest";
import { LocalStorage } from "../../../../base/phone/LocalStorage";
import { Xhr } from "../../../../base/requests/Xhr";
import { XhrError } from "../../../../base/requests/XhrError";
import { Session } from "../../../../base/session/Session";
import { Toast } from "../../../../kit/dialogs/Toast";
import { readRoomSeat, upsertRecord } from "../../session/records";
import { actionFor } from "./actionFor";
import { contentKindFor, SceneSearchModel } from "./contents";
import type { JubenGame } from "./JubenGame";
import { jubenApi } from "./jubenApi";
import { currentStepOf, readScript, type Script, sortByRole } from "./records";
import { seatLookFor } from "./seatLookFor";
import { NotesModel } from "./sheets/NotesModel";

/**
 * By default user 1 sits on seat 0, user 2 on seat 1 and so on. A `uid` of 0 makes a seat that
 * nobody occupies.
 */
const seat = (position: number, uid = position + 1) =>
  upsertRecord(undefined, readRoomSeat, { position, uid, name: `玩家${position + 1}`, icon: "face.webp" });
/**
 * One object with one key for each step, since `readSteps` takes the names from the keys and
 * ignores the values.
 */
const steps = ["readStory", "selfIntroduction", "publicStory", "oneSearch", "twoSearch", "meeting", "vote"].map((step) => ({
  [step]: 1,
}));
const config = { jid: 1, name: "雾港", state: "wait", steps, list: [] as object[] };

// Each row holds the last finished state, the step that follows and its content. This script has
// no "threeSearch", so "twoSearch" leads to "meeting", and "threeSearch" itself leads nowhere.
// "end" stays at the end because the index is capped, and an unknown name is read as "wait".
test.each([
  ["wait", "getRole", "intro"],
  ["READY", "readStory", "read"],
  ["readStory", "selfIntroduction", "read"],
  ["publicStory", "oneSearch", "scene"],
  ["twoSearch", "meeting", "meeting"],
  ["vote", "voteResult", "result"],
  ["end", "end", "result"],
  ["threeSearch", undefined, undefined],
  ["nonsense", "getRole", "intro"],
])("after the state %s players see the step %s", (state, step, kind) => {
  const shown = currentStepOf(readScript({ ...config, state }));
  expect([shown, contentKindFor(shown, true), contentKindFor(shown, false)]).toEqual([step, kind, "intro"]);
});

test("fields that are not sent keep their values, but not for another script", () => {
  const known = readScript({ ...config, list: [{ uid: 7, roleId: "2" }] });
  // The id sent as text becomes a number, and the missing position becomes -1 so that it cannot be
  // taken for seat 0.
  expect(known.roles).toMatchObject([{ uid: 7, id: 2, position: -1 }]);
  expect(readScript({ jid: 1, state: "vote" }, known)).toMatchObject({ steps: known.steps, roles: known.roles });
  expect(readScript({ jid: 2 }, known)).toMatchObject({ steps: [], roles: [] });
});

test("sayings stand under the names of roles, and end with their step", () => {
  const list = [{ uid: 7, roleId: 2, roleName: "白露" }];
  // Only the first saying has both a speaker and a text. Neither `null` nor role 9, which is not
  // in the list, leads to a name, so both are filtered out.
  const script = readScript({ ...config, list, said: [{ roleId: 2, text: "我怕黑" }, null, { roleId: 9 }] });
  expect(script.said).toEqual([{ by: "白露", text: "我怕黑" }]);
  // Unlike steps and roles, `said` is not carried over from the known script.
  expect(readScript({ ...config }, script).said).toEqual([]);
});

test("players sit in the order of their roles, and one without a role before all who stood ahead of him", () => {
  const { roles } = readScript({
    ...config,
    list: [2, undefined, 1, 3].map((rolePosition, position) => ({ position, rolePosition })),
  });
  // Seats 0 to 3 have the role places 2, none, 1 and 3. The order grows from [0] to [1, 0], as
  // seat 1 has nothing that must stay before it, then to [2, 1, 0], and seat 3 goes last because 2
  // is less than 3.
  const known = roles.filter(({ position }) => position !== 1);
  expect(
    sortByRole(
      [0, 1, 2, 3].map((position) => seat(position)),
      known,
    ).map(({ position }) => position),
  ).toEqual([2, 1, 0, 3]);
});

/** The game as the user on the seat `own` sees it. */
function game(state: string, list: object[], own = 0) {
  const script: Script = readScript({ ...config, state, list });
  const step = currentStepOf(script);
  const positions = list.map((_, position) => seat(position));
  // The mock stays in force after the call, so the latest `game` decides who the user is. Build
  // the game just before checking it.
  vi.spyOn(Session, "uid", "get").mockReturnValue(own + 1);
  const isRunning = step !== "getRole";
  const role = script.roles.find(({ uid }) => uid === own + 1);
  // Holds only the fields that these tests need, hence the cast.
  return { script, step, isRunning, role, own: positions[own], room: { positions, config: { uid: 1 } } } as unknown as JubenGame;
}

const [free, taken, ready] = [{ uid: 0 }, { ready: 0 }, { ready: 1 }];
test.each<[string, object[], number, string, string | undefined]>([
  ["the first seat without a role", [free, ready], 0, "开始", undefined],
  ["the first seat while a player is not ready", [taken, taken], 0, "开始", "early"],
  ["the first seat once all players are ready", [taken, ready], 0, "开始", undefined],
  ["another seat", [taken, taken], 1, "准备", undefined],
  ["another seat that is ready", [taken, ready], 1, "取消准备", "done"],
])("the button before a script begins: %s", (_, parts, own, text, look) => {
  // `part` is spread last so that `free` can replace the default `uid` with 0, which leaves the
  // role without a player.
  const list = parts.map((part, position) => ({ uid: position + 1, position, roleId: position + 1, ...part }));
  // A row without a `look` leaves that field unchecked.
  expect(actionFor(game("wait", list, own))).toMatchObject({ text, ...(look && { look }) });
});

test("the button names the action of a step, and afterwards how many players are not ready", () => {
  const list = [1, 2, 3].map((uid) => ({
    uid,
    position: uid - 1,
    roleId: uid,
    roleName: `角色${uid}`,
    oneSearch: uid === 1 ? 1 : 0,
  }));
  // After "publicStory" the running step is "oneSearch". User 1 has finished it and sees that 3 -
  // 1 = 2 players are missing, while user 2 still gets the action.
  expect(actionFor(game("publicStory", list, 0))).toEqual({ text: "2人未准备", look: "done" });
  expect(actionFor(game("publicStory", list, 1))?.text).toBe("完成搜证");
  expect(actionFor(game("vote", list, 1))?.text).toBe("查看详解");
  const shown = game("publicStory", list, 1);
  expect(seatLookFor(shown, seat(0))).toMatchObject({ name: "角色1", badge: "done", isOwn: false });
  // Nobody sits on the seat, yet the running game shows the role's player. Before the start, the
  // same empty seat offers an invitation instead.
  expect(seatLookFor(shown, seat(1, 0))).toMatchObject({ name: "角色2", uid: 2, badge: "left", isOwn: true });
  expect(seatLookFor(game("wait", list, 1), seat(1, 0))).toMatchObject({ name: "邀请", uid: 0, icon: undefined });
});

test("a refusal shows the service's text, a success the app's own", async () => {
  // A refusal makes the action return false instead of throwing, and the room number is put before
  // its text.
  const post = vi.spyOn(Xhr, "postJson").mockRejectedValueOnce(new XhrError("Api", "还没轮到你"));
  expect([await jubenApi.readyDone(1234, 1, false), Toast.text]).toEqual([false, "1234 还没轮到你"]);
  post.mockResolvedValue({ value: { success: true } });
  expect([await jubenApi.clueSearchDone(1234, 1, 2), Toast.text]).toEqual([true, "完成2轮搜证"]);
  post.mockRestore();
});

test("the searches left in one turn are never shown for the next one", async () => {
  const count = { total: 3, surplus: 1 };
  // Only turn 1 gets a reply. The request for turn 2 fails, so nothing but leftover counts could
  // fill it.
  const post = vi.spyOn(Xhr, "postJson").mockResolvedValueOnce({ value: { success: true, data: { count, scene: [] } } });
  const game = observable({ turn: 1, ownTurn: { turns: 1 } });
  const { scene } = new SceneSearchModel(game as never, new AbortController().signal);
  await vi.waitFor(() => expect(scene.value).toEqual({ turn: 1, ...count, scenes: [] }));
  post.mockRejectedValue(new XhrError("Network"));
  // The game is observable, so this change alone makes the model load again.
  runInAction(() => (game.turn = 2));
  await vi.waitFor(() => expect(scene.answer.is).toBe("failed"));
  post.mockRestore();
});

test("a note that cannot be saved stays in its field", async () => {
  // Answers the query that the model sends when it is created. The rejection queued later
  // therefore hits the insert.
  const query = vi.spyOn(LocalStorage, "query").mockResolvedValueOnce([{ content: "旧的" }]);
  const model = new NotesModel({ args: { rid: 1, jid: 1 } } as never);
  await vi.waitFor(() => expect(model.notes).toEqual(["旧的"]));
  model.write("七下钟声");
  vi.spyOn(console, "warn").mockReturnValueOnce();
  query.mockRejectedValueOnce(new Error("full"));
  await model.save.run();
  expect([model.notes, model.text, Toast.text]).toEqual([["旧的"], "七下钟声", "insert 失败"]);
  query.mockResolvedValue([]);
  await Promise.all([model.save.run(), model.save.run()]); // a double tap saves it once
  expect([model.notes, model.text]).toEqual([["七下钟声", "旧的"], ""]);
});

import { observable, runInAction } from "mobx";
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import type { ChatRoomData } from "../session/ChatRoomData";
import { readRoomConfig } from "../session/records";
import { askToFollow } from "./askToFollow";

const owner = 1;
let followed: number[] = [];
let asked: string[] = [];
const question = vi.spyOn(ConfirmDialog, "show");

beforeAll(async () => {
  await Config.init();
  await Session.setValues({ uid: 5, token: "t" });
  vi.spyOn(Toast, "show").mockReturnValue();
  vi.stubGlobal("fetch", async (address: string) => {
    asked.push(new URL(address).pathname);
    return Response.json({ success: true, data: followed.map((uid) => ({ uid: `${uid}` })) });
  });
});
beforeEach(() => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  question.mockReset().mockResolvedValue(true);
  asked = [];
});

async function visit(property: string, uid = owner, isFree?: () => boolean) {
  const room = { config: readRoomConfig({ property, uid }), creator: { uid } } as unknown as ChatRoomData;
  void askToFollow(room, new AbortController().signal, isFree);
  await vi.advanceTimersByTimeAsync(4000);
}

test.each([
  ["vip", owner, [], true],
  ["fleet", owner, [2, 3], true],
  ["private", owner, [2, owner], false],
  ["private", owner, [2, 3, 4], false],
  ["business", owner, [], false],
  ["vip", 5, [], false],
])("in a %s room of %d, a visitor who follows %j is asked: %s", async (property, uid, follows, isAsked) => {
  followed = follows;
  await visit(property, uid);
  expect(question).toHaveBeenCalledTimes(isAsked ? 1 : 0);
  expect(asked.includes("/friend/follow")).toBe(isAsked);
});

test("a visitor who refuses follows nobody", async () => {
  followed = [];
  question.mockResolvedValue(false);
  await visit("vip");
  expect(asked).toEqual(["/friend/data"]);
});

test("the dialog never covers a gift, also not one that begins to fly after its sheet has closed", async () => {
  followed = [];
  const air = observable.box(true);
  const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);
  await visit("vip", owner, () => !air.get());
  runInAction(() => air.set(false));
  await wait(1000);
  runInAction(() => air.set(true));
  await wait(9000);
  expect(question).not.toHaveBeenCalled();
  runInAction(() => air.set(false));
  await wait(4000);
  expect(question).toHaveBeenCalledOnce();
});

import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import type { ChatRoomData } from "../session/ChatRoomData";
import { readConfig } from "../session/records";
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
  question.mockReset().mockResolvedValue(true);
  asked = [];
});

const visit = (property: string, uid = owner) =>
  askToFollow(
    { config: readConfig({ property, uid }), creator: { uid } } as unknown as ChatRoomData,
    new AbortController().signal,
  );

test.each([
  ["vip", owner, [], true],
  ["fleet", owner, [2, 3], true],
  ["private", owner, [2, owner], false],
  ["private", owner, [2, 3, 4], false],
  ["business", owner, [], false],
  ["vip", 5, [], false],
])("in a %s room of %d, who follows %j is asked: %s", async (property, uid, follows, isAsked) => {
  followed = follows;
  await visit(property, uid);
  expect(question).toHaveBeenCalledTimes(isAsked ? 1 : 0);
  expect(asked.includes("/friend/follow")).toBe(isAsked);
});

test("who refuses follows nobody", async () => {
  followed = [];
  question.mockResolvedValue(false);
  await visit("vip");
  expect(asked).toEqual(["/friend/data"]);
});

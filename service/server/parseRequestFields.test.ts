import { expect, test } from "vitest";
import "../areas/friends/friendsApi";
import { enumOf, type FieldParser, flag, id, ids, number, text } from "../../wire/requestSchema";
import { accountRelations } from "../world/accountRelations";
import { createTestUser } from "./testClient";

test.each<[string, FieldParser<unknown>, Record<string, unknown>]>([
  ["number", number, { "-1.5": -1.5, "0": 0, "": undefined, " ": undefined, "1a": undefined, "1e999": undefined }],
  ["id", id, { "7": 7, "0": undefined, "-7": undefined, "7.5": undefined, "12345678901234567890": undefined }],
  ["flag", flag, { "1": true, "0": false, true: undefined, "": undefined }],
  ["ids", ids(2), { "": [], "7": [7], "7,8": [7, 8], "7,8,9": undefined, "7,x": undefined, "7,": undefined }],
  ["text", text(3), { "": "", 小明: "小明", 四个字的: "四个字", "😀😀😀😀": "😀😀😀" }],
  ["one", enumOf("on", "off"), { on: "on", On: undefined, "": undefined }],
])("a field of type %s accepts nothing else", (_, read, cases) => {
  expect(Object.fromEntries(Object.keys(cases).map((sent) => [sent, read(sent)]))).toEqual(cases);
});

test("fields are read from the query and the form, and the response names a field that is missing or invalid", async () => {
  const [{ me, ask }, other] = [createTestUser(), createTestUser()];
  const { uid } = other.me;
  const refused = (field: string) => ({ success: false, msg: "请求有误，请重新打开页面后再试", field });
  expect(await ask("friend/follow", new URLSearchParams())).toMatchObject(refused("uid"));
  expect(await ask("friend/follow", new URLSearchParams({ uid: `${uid} or 1` }))).toMatchObject(refused("uid"));
  expect(await ask("friend/data?type=toString")).toMatchObject(refused("type"));
  expect(await ask("friend/follow", new URLSearchParams({ uid: `${uid}` }))).toMatchObject({ success: true });
  expect(await ask(`friend/unfollow?uid=${uid}`)).toMatchObject({ success: true });
  expect(accountRelations.isFollowing(me.uid, uid)).toBe(false);
  expect(await ask("friend/data?page=first", new URLSearchParams({ type: "fans" }))).toMatchObject({ data: [] });
});

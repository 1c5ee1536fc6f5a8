/*
 * Checks that a field named in the reply is used, and that otherwise the text decides. “邀请人昵称不存在”
 * also contains a word for the name, but the invitation code is tried first.
 */
import { expect, test } from "vitest";
import { XhrError } from "../../../base/requests/XhrError";
import { refusedField } from "./refusedField";

test.each([
  ["邀请人昵称不存在", {}, "inviteCode"],
  ["头像含有违规内容", {}, "icon"],
  ["包含敏感词", {}, "name"],
  ["请稍后再试", { field: "name" }, "name"],
  ["请选择正确的出生日期", {}, undefined],
])("a refusal with the text “%s” and %o is about the field %s", (message, reply, field) => {
  expect(refusedField(new XhrError("Api", message, reply))).toBe(field);
});

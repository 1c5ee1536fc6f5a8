import { expect, test } from "vitest";
import { numberToSerial } from "../world/serials";
import { parseRequestFields } from "./parseRequestFields";
import { answerByContract, checkParamTypesByContract, keepToContract } from "./plain";

const ask = (path: string, data: object = { uid: 7, id: numberToSerial(7), more: 1, sign: null, tags: {} }) =>
  answerByContract(async () => Response.json({ success: true, data }))(
    new Request(`http://api.quorin.localhost/${path}?_sign=0`),
  );

test.each(["fleet/info", "block/action", "video/index&page=2"])("under the bare contract %s returns texts", async (path) => {
  expect(await (await ask(path)).text()).toBe('{"success":true,"data":{"uid":"7","id":1344200000000000007,"more":1,"tags":[]}}');
});

test("under the bare contract a field is left out only at its own place", async () => {
  const data = { name: "夜航船", members: [{ icon: "a" }, { icon: "b", name: "阿柚" }] };
  const response = await (await ask("fleet/info", data)).json();
  expect(response).toEqual({ success: true, data: { name: "夜航船", members: [{ icon: "a" }, { icon: "b" }] } });
});

test("under the bare contract requests beyond it are not found", async () => {
  const statuses = ["account/here", "storage/blank.png", ""].map(async (path) => (await ask(path)).status);
  expect(await Promise.all(statuses)).toEqual([404, 200, 200]);
});

test("under the bare contract an empty text is refused as a number, also in optional fields", () => {
  keepToContract();
  const refused = (path: string, sent: Record<string, string>) => () => parseRequestFields(path, sent);
  expect(refused("roomwolf/end", { rid: "7", aid: "" })).toThrow("请求有误");
  expect(refused("profile/getCertAllow", { uid: "7", order_id: "" })).toThrow("请求有误");
  expect(parseRequestFields("profile/getCertAllow", { uid: "7", order_id: "0" })).toEqual({ uid: 7, order_id: "" });
});

test.each([
  ["order-more", '{"id":1344200000000000007}', '{"id":"1344200000000000007"}'],
  ["order", '{"id":"1344200000000000007"}', '{"id":7}'],
  ["package", '{"uids":"7","cid":0}', '{"uids":"7","cid":"0"}'],
  ["package", '{"defend":1,"cid":"0"}', '{"defend":1,"cid":0}'],
])("the params of a purchase of type %s pass as %s, and not as %s", (type, right, wrong) => {
  keepToContract();
  expect(() => checkParamTypesByContract(type, right)).not.toThrow();
  expect(() => checkParamTypesByContract(type, wrong)).toThrow("请求有误");
});

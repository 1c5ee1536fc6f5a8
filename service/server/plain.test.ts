import { expect, test } from "vitest";
import { serialOf } from "../world/serials";
import { plainly } from "./plain";

const data = { uid: 7, id: serialOf(7), more: 1, sign: null, tags: {} };
const ask = (path: string) =>
  plainly(async () => Response.json({ success: true, data }))(new Request(`http://api.quorin.localhost/${path}?_sign=0`));

test.each(["fleet/info", "block/action", "video/index&page=2"])("a company's service answers %s in its words", async (path) => {
  expect(await (await ask(path)).text()).toBe('{"success":true,"data":{"uid":"7","id":1344200000000000007,"more":1,"tags":[]}}');
});

test("it knows nothing beyond the contract", async () => {
  const statuses = ["account/here", "storage/blank.png", ""].map(async (path) => (await ask(path)).status);
  expect(await Promise.all(statuses)).toEqual([404, 200, 200]);
});

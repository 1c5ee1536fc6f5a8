import { expect, test, vi } from "vitest";
import { Config } from "../phone/Config";
import { askReply } from "./ask";

await Config.init();

const foreign = "服务器返回数据异常";

test.each([
  ["an error of a gateway", "account/profile", { code: 50012 }, foreign],
  ["an error of a gateway with empty data", "account/profile", { code: 50012, data: null }, foreign],
  ["a response with nothing but success", "account/profile", { success: true }, undefined],
  ["a response with nothing but data", "account/profile", { data: { uid: 7 } }, undefined],
  ["a wallet", "account/money/", { money: 0 }, undefined],
  ["an error of a gateway in place of a wallet", "account/money/", { code: 50012 }, foreign],
] as const)("%s: %s with %j", async (_, path, reply, failure) => {
  vi.spyOn(globalThis, "fetch").mockResolvedValueOnce(Response.json(reply));
  const asked = (askReply as (path: string) => Promise<object>)(path);
  await (failure ? expect(asked).rejects.toThrow(failure) : expect(asked).resolves.toEqual(reply));
});

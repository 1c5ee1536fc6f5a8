import { afterEach, expect, test, vi } from "vitest";
import { Config } from "../phone/Config";
import { ask, requestUrl } from "./ask";
import { askIdempotent } from "./askIdempotent";

afterEach(() => vi.restoreAllMocks());

test("flags are sent as 1 and 0, lists with commas, in the form or in the URL", async () => {
  await Config.init();
  const sent: string[] = [];
  vi.spyOn(globalThis, "fetch").mockImplementation(async (url, init) => {
    const { pathname, searchParams } = new URL(`${url}`);
    sent.push(`${pathname} ${searchParams.get("page")} ${init?.body}`);
    return Response.json({ success: true });
  });
  await ask("fleet/verify", { form: { groupId: 900_001, uid: 7, ok: true } });
  await ask("fleet/add", { form: { groupId: 900_001, uids: [7, 8] } });
  await ask("friend/data", { query: { page: 2 }, form: { type: "fans" } });
  expect(sent).toEqual([
    "/fleet/verify null groupId=900001&uid=7&ok=1",
    "/fleet/add null groupId=900001&uids=7%2C8",
    "/friend/data 2 type=fans",
  ]);
});

test("a URL without fields has no question mark", () => {
  expect(requestUrl("account/sync/", {})).toMatch(/account\/sync\/$/);
});

/** Never runs, as only the compiler tests it. */
export const wrong = () => [
  // @ts-expect-error: `uid` is missing
  ask("friend/follow"),
  // @ts-expect-error: `type` is missing
  ask("friend/data", { query: { page: 1 } }),
  // @ts-expect-error: a misspelt field
  ask("friend/data", { query: { pag: 1 }, form: { type: "fans" } }),
  // @ts-expect-error: an unknown value
  ask("friend/data", { form: { type: "fan" } }),
  // @ts-expect-error: a flag as a number
  ask("account/strangermsg", { form: { value: 1 } }),
  // @ts-expect-error: a list as text
  askIdempotent("group/create", { groupId: 0, uids: "7,8" }),
];

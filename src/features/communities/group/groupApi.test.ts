/*
 * Checks createGroup against a small imitation of the service, where fetch is replaced and the
 * groups live in an array.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { createGroup } from "./groupApi";

// Without idempotent requests, createGroup has to look for the group itself. Vitest moves this
// call above the imports, so groupApi already sees the changed value.
vi.mock("../../../base/deployment", async (original) => ({ ...(await original<object>()), supportsIdempotency: false }));

test("a group is not created twice when the response got lost", async () => {
  await Config.init();
  await Session.setValues({ uid: 1, token: "first" });
  // A group's id is its index plus 1.
  const groups: number[][] = [[1, 2], []];
  const answers: Record<string, (form: URLSearchParams) => unknown> = {
    "friend/data": () => groups.map((_, id) => ({ uid: id + 1 })),
    "group/info": (form) => ({ createor: "1", members: groups[Number(form.get("groupId")) - 1]?.map((uid) => ({ uid })) }),
    "group/create"(form) {
      groups.push([1, ...`${form.get("uids")}`.split(",").map(Number)]);
      // The third group is stored before the error, just as when a response is lost on its way
      // back.
      if (groups.length === 3) throw new TypeError("The line is cut");
      return { need_verify: 0 };
    },
  };
  vi.spyOn(globalThis, "fetch").mockImplementation(async (url, init) => {
    const path = new URL(`${url}`).pathname.slice(1);
    return Response.json({ success: true, data: answers[path]?.(new URLSearchParams(`${init?.body}`)) });
  });
  const make = (...uids: number[]) => createGroup(uids, new AbortController().signal);

  await expect(make(2, 3)).rejects.toThrow();
  // The same people in another order must count as the same group.
  expect(await make(3, 2)).toBe(0);
  expect(groups).toHaveLength(3);
  await make(2, 3); // a different group
  expect(groups).toHaveLength(4);
});

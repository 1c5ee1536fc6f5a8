import { afterEach, expect, test, vi } from "vitest";
import { Config } from "../phone/Config";
import { LoginEnded } from "../session/LoginEnded";
import { Session } from "../session/Session";
import { askIdempotent, findLostRequest } from "./askIdempotent";
import { requestName } from "./requestName";

const about = requestName`a present`;
const service = vi.hoisted(() => ({ supportsIdempotency: true }));
vi.mock("../deployment", async (original) =>
  Object.assign(service, { ...(await original<object>()), supportsIdempotency: true }),
);

afterEach(() => vi.restoreAllMocks());

test("a lost request of one account is never repeated by the next one on the same phone", async () => {
  await Config.init();
  await Session.setValues({ uid: 7, token: "first" });
  const asked: { token: string | null; once: string | null }[] = [];
  let lose = (_: Error) => {};
  vi.spyOn(globalThis, "fetch").mockImplementation((_, init) => {
    asked.push({ token: new Headers(init?.headers).get("user-token"), once: new URLSearchParams(`${init?.body}`).get("once") });
    return new Promise((_, fail) => (lose = fail));
  });
  const present = () => askIdempotent("account/present", { id: "1", num: 1, targetId: 9 }, { about });

  const answer = present();
  Session.logout();
  await Session.setValues({ uid: 8, token: "second" });
  lose(new TypeError("The line is cut"));
  await expect(answer).rejects.toThrow(LoginEnded);
  expect(asked).toHaveLength(1);

  await Session.setValues({ uid: 7, token: "third" });
  present().catch(() => {});
  expect(asked).toMatchObject([{ token: "first" }, { token: "third", once: asked[0]?.once }]);
});

test("a request that succeeded after its login had ended counts as lost at the next login", async () => {
  await Session.setValues({ uid: 7, token: "first" });
  vi.spyOn(globalThis, "fetch").mockImplementation(async () => {
    Session.logout();
    return Response.json({ success: true });
  });
  await expect(askIdempotent("account/present", { id: "2", num: 1, targetId: 9 }, { about })).rejects.toThrow(LoginEnded);
  await Session.setValues({ uid: 7, token: "second" });
  expect(findLostRequest("account/present", about)).toBeDefined();
});

test("each call sends one request if the service does not know `once`", async () => {
  service.supportsIdempotency = false;
  const send = vi.spyOn(globalThis, "fetch").mockRejectedValue(new TypeError("The line is cut"));
  for (const _ of "12")
    await expect(askIdempotent("account/present", { id: "1", num: 1, targetId: 9 }, { about })).rejects.toThrow();
  expect(send.mock.calls.map(([, init]) => `${init?.body}`)).toEqual(["id=1&num=1&targetId=9", "id=1&num=1&targetId=9"]);
});

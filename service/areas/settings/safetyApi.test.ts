/*
 * Checks number changes, login by safe number and account closing through test clients, and the
 * closing conditions directly with `obstaclesOf`. The bare imports of `closingApi` and `safetyApi`
 * are needed for their side effect, which registers the endpoints that the clients call. Codes
 * come from the shared `sentSms` list, whose first entry is taken as the newest, so each code is
 * read right after it was requested. Each test has its own phone numbers, which keeps the tests
 * apart.
 */
import { expect, test } from "vitest";
import { createTestClient, createTestUser } from "../../server/testClient";
import { bindPhoneNumber, createPhoneProof } from "../../world/accountPhones";
import { accounts } from "../../world/accounts";
import { storedFile, storeFile } from "../../world/files";
import { sentSms } from "../../world/sentSms";
import { putInBag, takeFromBag } from "../bag/bags";
import { groups } from "../chat/groups";
import { type CompanionSkill, saveCompanionSkill } from "../companions/companionSkills";
import { addGuardTerm } from "../guard/guards";
import { type Order, saveOrder } from "../orders/orders";
import { createPacket } from "../pay/packets";
import { addPhoto, lifePhotos } from "../profile/lifePhotos";
import { rooms } from "../room/rooms";
import { addVideo, bundledVideo, videosOf } from "../video/videos";
import { obstaclesOf } from "./closing";
import "./closingApi";
import "./safetyApi";

type Asks = ReturnType<typeof createTestClient>;
const form = (fields: Record<string, string | number>) =>
  new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, `${value}`])).toString();

async function codeFor(ask: Asks, mobile: string, type: string) {
  await ask("account/sendVerifyCode", form({ mobile, type }));
  return sentSms[0]?.code ?? "";
}

test("a bound number can be changed only with a code for the old number of the same account", async () => {
  const [{ me, ask }, { me: other, ask: askOther }] = [
    createTestUser({ mobile: "13700000501", safeMobile: "13700000502" }),
    createTestUser({ mobile: "13700000503" }),
  ];
  const prove = async (who: Asks, mobile: string, type: string) => {
    const { data } = await who(
      "account/setvalidcode",
      form({ mobile, type, token: "", code: await codeFor(who, mobile, "bind") }),
    );
    return (data as { token: string }).token;
  };
  // Requests a fresh code for the new number each time, so a refusal is due to the token and not
  // to a spent code.
  const change = async (token: string, mobile = "13700000504") =>
    ask("account/setvalidbind", form({ mobile, type: "bind", token, code: await codeFor(ask, mobile, "bind") }));

  const refused = { success: false, msg: "请先验证原手机号" };
  expect(await change("")).toMatchObject(refused);
  // A proof counts only for the account and the kind of number it was made for. Neither another
  // user's proof nor one for the safe number may open the login number.
  expect(await change(await prove(askOther, other.mobile, "bind"))).toMatchObject(refused);
  expect(await change(await prove(ask, me.safeMobile, "safe_bind"))).toMatchObject(refused);
  // The login endpoint takes the type "bind" too, and must ask for the same proof.
  const login = { mobile: "13700000504", type: "bind", code: await codeFor(ask, "13700000504", "bind") };
  expect(await ask("account/login", form(login))).toMatchObject(refused);
  expect(me.mobile).toBe("13700000501");
  const proof = await prove(ask, me.mobile, "bind");
  expect(await change(proof)).toMatchObject({ success: true });
  // The proof was spent by the change before, so the number stays at the first new one.
  expect(await change(proof, "13700000505")).toMatchObject(refused);
  expect(me.mobile).toBe("13700000504");
});

test("a safe number opens only its own accounts, one for each code", async () => {
  const mobile = "13700000511";
  // The second account is not used by name. It shares the safe number, which makes the list below
  // two entries long.
  const [mine, , foreign] = [accounts.create({ safeMobile: mobile }), accounts.create({ safeMobile: mobile }), accounts.create()];
  const guest = createTestClient();
  const enter = (fields: object) => guest("account/safelogin", form({ mobile, dtoken: "", ...fields }));
  expect(await enter({ uid: foreign.uid, code: await codeFor(guest, mobile, "safe_bind") })).toMatchObject({ success: false });
  // An unknown token yields no list, so the call falls back to the code, which is missing here.
  expect(await enter({ uid: mine.uid, token: "made-up" })).toMatchObject({ success: false });
  const login = { uid: mine.uid, code: await codeFor(guest, mobile, "safe_bind") };
  expect(await enter(login)).toMatchObject({ success: true, data: { uid: mine.uid } });
  // The same code again: the successful login has used it up.
  expect(await enter(login)).toMatchObject({ success: false });
  // Without a uid the reply is not a login but the list of accounts, with a token that can replace
  // the code for the next step.
  const { data, token } = (await enter({ code: await codeFor(guest, mobile, "safe_bind") })) as unknown as {
    data: object[];
    token: string;
  };
  expect(data).toHaveLength(2);
  const other = accounts.create({ safeMobile: "13700000512" });
  // Without a uid the token is not looked up, so this call would need a code for the other number.
  expect(await enter({ mobile: other.safeMobile, token })).toMatchObject({ success: false });
});

test("an account is closed only after its review, and its number cannot be used again for 90 days", async () => {
  // The identity level and the early opening time meet the conditions that come before money, so
  // money is the first obstacle reported.
  const { me, ask } = createTestUser({ mobile: "13700000521", idcard: 3, money: 1, openedAt: 0 });
  // Needs a new code on each call, because the endpoint redeems the code before it checks the
  // obstacles. A refused application spends it as well.
  const apply = async () => ask("account/cancel", form({ mobile: me.mobile, code: await codeFor(ask, me.mobile, "login") }));
  expect(await apply()).toMatchObject({ success: false, msg: "账号内还有余额或魅力值，暂时无法注销" });
  me.money = 0;
  expect(await apply()).toMatchObject({ success: true });
  const end = () => ask("account/cancelconfirm", form({ op: "confirm" }));
  expect(await end()).toMatchObject({ success: false, msg: "注销申请尚未通过审核" });
  const { shiftClock } = await import("../../world/clock");
  // The review takes 30,000 ms, so 31,000 ms later the request waits for confirmation.
  shiftClock(31_000);
  me.charm = 1; // a gift arrived meanwhile
  expect(await end()).toMatchObject({ success: false, msg: "账号内还有余额或魅力值，暂时无法注销" });
  me.charm = 0;
  const facts = { buyer: accounts.create().uid, companion: me.uid, way: 1 } as Order;
  const order = saveOrder({ ...facts, isPaid: true, state: "accept" });
  // Twenty later cancelled orders must not hide the open paid one, as they would if only the
  // latest few orders were checked.
  for (let later = 0; later < 20; later++) saveOrder({ ...facts, state: "cancel" });
  expect(await end()).toMatchObject({ success: false, msg: "还有未完成的邀约，暂时无法注销" });
  saveOrder({ ...order, state: "cancel" });
  addPhoto(me, "life.webp");
  addVideo(me, bundledVideo(0));
  const voice = "voice/mine.webm";
  await storeFile(voice, "audio/webm", new Uint8Array(1), me.uid);
  // The skill names its recording as the path plus ":5", so closing has to find the file without
  // this suffix.
  saveCompanionSkill(me, { cid: 1, photos: [], voice: `${voice}:5` } as unknown as CompanionSkill);
  const room = rooms.create(me, { name: "晚风" });
  expect(await end()).toMatchObject({ success: true });
  expect([lifePhotos(me.uid), videosOf(me.uid, me), storedFile(voice), room.closed]).toEqual([[], [], undefined, "owner"]);
  // Closing ended the login, so the same client is now turned away before the request is even
  // considered.
  expect(await end()).toMatchObject({ status: 403 });
  const code = await codeFor(createTestClient(), "13700000521", "login");
  const again = await createTestClient()("account/login", form({ mobile: "13700000521", type: "login", code }));
  expect(again).toMatchObject({ success: false, msg: expect.stringContaining("90天") });
});

test("an account cannot be closed before each condition is met", () => {
  const { me } = createTestUser({ mobile: "13700000531", idcard: 3 });
  const unmet = () => obstaclesOf(me).map(({ no }) => no);
  // The account was opened just now, so only the 90 days in condition 1 are unmet. Phone number
  // and identity level are already sufficient.
  expect(unmet()).toEqual([1]);
  me.openedAt = 0;
  expect(unmet()).toEqual([]);
  expect(() => bindPhoneNumber(me, "bind", me.mobile)).toThrow("当前绑定");
  // A change with a valid proof succeeds but starts the 30 days of condition 2.
  bindPhoneNumber(me, "bind", "13700000532", createPhoneProof(me, "bind", me.mobile));
  expect(unmet()).toEqual([2]);
  me.reboundAt = 0;

  // An unused coupon does not hold up the closing, but an unused frame does.
  const [coupon, frame] = [51, 61];
  putInBag(me.uid, coupon);
  expect(unmet()).toEqual([]);
  putInBag(me.uid, frame);
  expect(unmet()).toEqual([6]);
  takeFromBag(me.uid, frame);
  createPacket(me, accounts.create(), 100);
  expect(obstaclesOf(me)).toEqual([{ no: 6, why: "还有未完成的红包，暂时无法注销" }]);
  const order = saveOrder({ buyer: me.uid, companion: accounts.create().uid, way: 1, isPaid: true, state: "sent" } as Order);
  // The packet is still open, but each number reports only its first reason, and orders are
  // checked before packets.
  expect(obstaclesOf(me)).toEqual([{ no: 6, why: "还有未完成的邀约，暂时无法注销" }]);
  saveOrder({ ...order, state: "cancel" });
  addGuardTerm(accounts.create().uid, me.uid, 3);
  expect(unmet()).toEqual([6]);
  groups.put({ id: groups.newId("group"), name: "晚风", owner: me.uid });
  expect(unmet()).toEqual([6, 7]);
});

/*
 * Checks that the settings for strangers and matches take effect outside the settings, in chat and
 * in the search for strangers, and that changing between accounts needs both a shared safe number
 * and a known device. The settings are written through the endpoints, while messages are passed
 * straight to `acceptMessage`. The bare imports register the endpoints that the clients call.
 */
import { expect, test } from "vitest";
import { createTestClient, createTestUser } from "../../server/testClient";
import { accountRelations } from "../../world/accountRelations";
import { accounts } from "../../world/accounts";
import { acceptMessage } from "../chat/rules";
import "../companions/strangersApi";
import "./settingsApi";

const form = (fields: Record<string, string>) => new URLSearchParams(fields).toString();

test("a user who refuses strangers gets messages only from those he follows", async () => {
  const [{ me, ask }, { me: stranger }] = [createTestUser(), createTestUser()];
  let count = 0;
  // Each call raises the count, so no two messages have the same id.
  const write = () =>
    acceptMessage(stranger, {
      messageUId: `${stranger.uid}.${++count}`,
      conversationType: "private",
      targetId: `${me.uid}`,
      content: { type: "text", content: "在吗" },
    } as never);
  write();
  await ask("account/strangermsg", form({ value: "0" }));
  // The refusal is a thrown error with the code 405, so the function is passed uncalled.
  expect(write).toThrow("405");
  accountRelations.follow(me.uid, stranger.uid);
  write();
});

test("a user who wants no matches does not appear in searches", async () => {
  // The birthday in 1931 and the minimum age of 90 make this account the only expected hit.
  const [{ me, ask }, other] = [createTestUser({ birthday: "1931-05-05" }), createTestUser()];
  const search = async () => (await other.ask("home/strangerlistnew", form({ agemin: "90" }))).data;
  expect([await ask("account/setinfo?v=6"), await search()]).toMatchObject([
    { data: { push_wakeup_chat: 1 } },
    [{ uid: me.uid }],
  ]);
  // The value "1" turns matches off and is stored as 2. Before that the setting reads as 1.
  await ask("account/pushwakeupMsg", form({ value: "1" }));
  expect([await ask("account/setinfo?v=6"), await search()]).toMatchObject([{ data: { push_wakeup_chat: 2 } }, []]);
});

test("a user can change only to accounts with his safe number, on a device that he has used", async () => {
  const safeMobile = "13700000201";
  const [mine, foreign] = [accounts.create({ safeMobile }), accounts.create({ safeMobile: "13700000202" })];
  const { ask } = createTestUser({ safeMobile, mobile: "13700000203" });
  const enter = (who: typeof ask, target: number, dtoken: string) =>
    who("account/smallaccountlogin", form({ target: `${target}`, dtoken }));
  const refused = { success: false, msg: "请验证安全手机号后登录" };
  expect(await enter(ask, mine.uid, "")).toMatchObject(refused);
  expect(await enter(ask, mine.uid, "made-up")).toMatchObject(refused);

  // Only a real login yields a device token that the account is known to have used, so the test
  // logs in from a new client.
  const { data: token } = await createTestClient()("account/sendVerifyCode", form({ mobile: "13700000203", type: "login" }));
  const { sentSms } = await import("../../world/sentSms");
  const login = form({ mobile: "13700000203", type: "login", token, code: sentSms[0]?.code ?? "" });
  const { data } = await createTestClient()("account/login?v=1", login);
  const known = data as { token: string; dtoken: string };
  // The device is known now, so this refusal is due to the different safe number alone.
  expect(await enter(createTestClient(known.token), foreign.uid, known.dtoken)).toMatchObject(refused);
  expect(await enter(createTestClient(known.token), mine.uid, known.dtoken)).toMatchObject({
    success: true,
    data: { uid: mine.uid },
  });
});

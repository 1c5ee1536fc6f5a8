import { expect, test } from "vitest";
import { createTestClient, createTestUser } from "../../server/testClient";
import { sentSms } from "../../world/sentSms";
import { grantLogin } from "./outsideLogins";
import "./loginApi";

const form = (fields: Record<string, string>) => new URLSearchParams(fields).toString();

async function enterCode(ask: ReturnType<typeof createTestClient>, mobile: string, type: string) {
  const { data: token, ...refusal } = await ask("account/sendVerifyCode", form({ mobile, type }));
  if (!refusal.success) return refusal;
  return ask("account/login?v=1", form({ mobile, type, token, code: sentSms[0]?.code ?? "" }));
}

test("a phone number belongs to one account: it logs in there, and other accounts cannot bind it", async () => {
  const guest = createTestClient();
  const first = await enterCode(guest, "13700000001", "login");
  expect(first).toMatchObject({ success: true, data: { role: 0, name: "", token: expect.any(String) } });
  const again = await enterCode(guest, "13700000001", "login");
  expect(again).toMatchObject({ data: { uid: (first as typeof again & { data: { uid: number } }).data.uid } });

  const { me, ask } = createTestUser();
  expect(await enterCode(guest, "13700000002", "bind")).toMatchObject({ success: false, msg: "请先登录" });
  expect(await enterCode(ask, "13700000001", "bind")).toMatchObject({ success: false, msg: "该手机号已绑定其他账号" });
  expect(await enterCode(ask, "13700000002", "bind")).toMatchObject({ success: true, data: { role: me.role } });
  expect(await enterCode(ask, "13700000001", "safe_bind")).toMatchObject({ success: true });
  expect([me.mobile, me.safeMobile]).toEqual(["13700000002", "13700000001"]);
});

test("a code of an outside app works once and only for that app, and logs in to the bound account", async () => {
  const { me, ask } = createTestUser();
  const come = (who: typeof ask, path: string, type: string) => who(`account/${path}`, form({ type }));
  const code = grantLogin("wechat", "phone");
  expect(await come(ask, `wechatLogin?v=1&code=${code}`, "bind")).toMatchObject({ success: true });
  const refused = { success: false, msg: "授权已失效，请重新授权" };
  expect(await come(createTestClient(), `wechatLogin?v=1&code=${code}`, "login")).toMatchObject(refused);
  expect(await come(createTestClient(), `qqLogin?v=1&t=${grantLogin("wechat", "phone")}&o=1`, "login")).toMatchObject(refused);
  const later = await come(createTestClient(), `wechatLogin?v=1&code=${grantLogin("wechat", "phone")}`, "login");
  expect(later).toMatchObject({ success: true, data: { uid: me.uid } });
});

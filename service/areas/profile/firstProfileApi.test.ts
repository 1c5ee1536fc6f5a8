import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import { storeFile } from "../../world/files";
import "./firstProfileApi";

const form = (fields: Record<string, string>) => new URLSearchParams(fields).toString();

test("a first profile needs an uploaded picture, a plain date and an existing inviter", async () => {
  const { me, ask } = createTestUser();
  const profile = { name: "阿柚", sex: "2", birthday: "2001-05-21", icon: "http://elsewhere.test/who-looks.png" };
  await storeFile("upload/hers.webp", "image/webp", new Uint8Array(1), 1);
  expect(await ask("account/profile", form(profile))).toMatchObject({ success: false });
  expect(await ask("account/profile", form({ ...profile, icon: "upload/hers.webp" }))).toMatchObject({ success: false });
  expect(await ask("account/profile", form({ ...profile, icon: me.icon }))).toMatchObject({ success: true });
  expect(await ask("account/profile", form({ ...profile, icon: me.icon, name: "\u200b" }))).toMatchObject({ success: false });
  const inviter = (uid: string) => form({ ...profile, icon: me.icon, inviteCode: uid });
  expect(await ask("account/profile", inviter("1"))).toMatchObject({ success: false });
  expect(await ask("account/profile", inviter(`${me.uid}`.replace(/\d{3}(?=\d)/g, "$&·")))).toMatchObject({ success: true });
  const longer = { ...profile, icon: me.icon, birthday: "2001-05-21 (加我微信)" };
  expect(await ask("account/profile", form(longer))).toMatchObject({ success: false });
});

import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import "../../world/simulatedPeople";
import { handleUpload } from "../../world/uploads";
import { rooms } from "../room/rooms";
import "./editApi";
import { changeAvatar, rejectAvatar } from "./avatars";

const edit = (who: ReturnType<typeof createTestUser>, key: string, value: string) =>
  who.ask("account/edit", new URLSearchParams({ key, value }));

test.each([
  ["sex", "2", "性别只能修改一次"],
  ["money", "99999", "请求有误"],
  ["constructor", "1", "请求有误"],
  ["name", "\u200b", "昵称需为1到20个字"],
  ["name", "系统\u200b 通知", "不能使用官方账号的昵称"],
  ["name", "在线客服\ufffc", "不能使用官方账号的昵称"],
  ["name", "在線客服", "不能使用官方账号的昵称"],
  ["name", "在线客服.", "不能使用官方账号的昵称"],
  ["name", "晚风官 方小助手", "名称中不能含有“官方”或“客服”"],
  ["birthday", "2001-2-30", "请选择有效的日期"],
  ["birthday", "2999-1-1", "请选择有效的日期"],
  ["job", "999", "请选择职业"],
])("%s cannot be changed to %j", async (key, value, text) => {
  const ann = createTestUser({ sex: 1, name: "安安" });
  const before = { ...ann.me };
  expect(await edit(ann, key, value)).toMatchObject({ success: false, msg: expect.stringContaining(text) });
  expect({ ...ann.me }).toEqual(before);
});

test("the sex can be set once, other fields as often as the user likes", async () => {
  const ann = createTestUser();
  for (const [key, value] of [
    ["sex", "2"],
    ["sex", "1"],
    ["birthday", "1995-3-7"],
    ["job", "10108"],
    ["name", "\u202e小 北"],
  ] as const)
    await edit(ann, key, value);
  expect(ann.me).toMatchObject({ sex: 2, birthday: "1995-03-07", job: 10108, name: "小 北" });
});

test("a name from before the rules can be kept", async () => {
  const ann = createTestUser({ name: "客服小鹿" });
  expect(await edit(ann, "name", "客服小鹿")).toMatchObject({ success: true });
  expect(await edit(ann, "name", "客服小北")).toMatchObject({ success: false });
});

test("a new avatar is shown at once, also for the user's room, and replaced by the old one if rejected", async () => {
  const ann = createTestUser({ icon: "upload/old.webp" });
  const { config } = rooms.create(ann.me);
  const info = async () => (await ann.ask("account/info")).data;
  changeAvatar(ann.me, "upload/new.webp");
  expect([await info(), config]).toMatchObject([
    { icon: "upload/new.webp", tmp_icon: "upload/new.webp" },
    { icon: "upload/new.webp" },
  ]);
  rejectAvatar(ann.me.uid);
  expect([await info(), config]).toMatchObject([{ icon: "upload/old.webp", tmp_icon: "" }, { icon: "upload/old.webp" }]);
});

test("a photo that is uploaded again after a lost response is stored once", async () => {
  const ann = createTestUser();
  const image = { name: "upload/1.webp", width: 8, height: 8 };
  for (let time = 0; time < 2; time++) handleUpload("editPhoto", ann.me, image);
  expect((await ann.ask("account/info")).data).toMatchObject({ photos: [{ path: image.name }] });
});

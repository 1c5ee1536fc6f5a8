/*
 * Sends the application form through a test client and checks the answer, the account and what
 * other endpoints then show. The table tests start from a form or an account that would pass and
 * spoil it for one check at a time. The longer tests call judgeCertificate themselves inside a
 * transaction, so they need not wait for the review timer.
 */
import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import "../../world/simulatedPeople";
import { transaction } from "../../world/kept";
import { handleUpload } from "../../world/uploads";
import { createOrder } from "../orders/createOrder";
import "./certificatesApi";
import "./companionsApi";
import { judgeCertificate } from "./certificates";
import { offeredSkillsOf } from "./companionSkills";
import { offersOf } from "./offers";

const king = 2;
/**
 * With latin1 each \x escape becomes one byte. As UTF-8 the values above 0x7f would take two bytes
 * each, and mediaContainerOf would get different data.
 */
const sound = Buffer.from("\x1a\x45\xdf\xa3 voice \xff\xfe", "latin1");

function applicant() {
  const ann = createTestUser({ mobile: "13700000000" });
  const upload = (who: typeof ann, name: string) =>
    transaction(() => handleUpload(undefined, who.me, { name, width: 500, height: 500 }));
  upload(ann, "upload/face.webp");
  upload(ann, "upload/cover.webp");
  ann.me.icon = "upload/face.webp";
  const form = {
    cid: `${king}`,
    cover: "upload/cover.webp",
    audio: "",
    audioBase64: sound.toString("base64"),
    duration: "12",
    description: "晚上八点以后",
    sign: "",
    level: "3",
    game_id: "桃桃",
  };
  const apply = async (changes: object = {}) => {
    const { success, msg } = await ann.ask("account/cert/?version=1", new URLSearchParams({ ...form, ...changes }));
    return success || msg;
  };
  return { ann, upload, apply };
}

// Both rows with an empty audioBase64 reach the branch of voiceIn that keeps an earlier recording.
// There is none, so an empty audio matches and is refused later for the missing voice, while a
// named path differs and is refused at once. The 51 characters are one above the limit.
test.each([
  [{ cid: "99" }, "该资质不存在"],
  [{ cid: "3.5" }, "该资质不存在"],
  [{ level: "9" }, "请选择级别"],
  [{ level: "0" }, "请选择级别"],
  [{ game_id: " " }, "请输入你的游戏ID"],
  [{ cover: "upload/eve.webp" }, "请上传技能封面"],
  [{ cover: "../accounts" }, "请上传技能封面"],
  [{ audioBase64: "" }, "请录制技能语音"],
  [{ audioBase64: "", audio: "voice/eve.webm" }, "语音无效，请重新录制"],
  [{ audioBase64: btoa("<script>") }, "语音格式不支持，请重新录制"],
  [{ duration: "-1" }, "语音太短，请重新录制"],
  [{ description: "字".repeat(51) }, "接单说明需为1到50个字"],
])("an application with %j is refused", async (changes, text) => {
  const { upload, apply } = applicant();
  upload(createTestUser(), "upload/eve.webp");
  expect(await apply(changes)).toBe(text);
});

test.each([
  [{ mobile: "" }, "请先绑定手机号"],
  [{ role: 0 as const }, "请先完善个人资料"],
  [{ icon: "face/f7.webp" }, "您现有的头像不清晰，请更换高清的大图后再申请"],
])("a user with %j cannot apply", async (facts, text) => {
  const { ann, apply } = applicant();
  Object.assign(ann.me, facts);
  expect(await apply()).toBe(text);
});

test("a rejected applicant changes one field, keeps the others, and takes orders after his approval", async () => {
  const { ann, apply } = applicant();
  const requested = async () => ((await ann.ask("category/index?version=1")) as unknown as { requested: object[] }).requested;
  const minutes = Buffer.concat([sound, Buffer.alloc(2 << 20)]).toString("base64");
  // The form accepts this description, but the review rejects it for the 微信 in it. The handler
  // doesn't read price or role: the role stays 1 and the price later comes from the level.
  expect(await apply({ audioBase64: minutes, description: "加微信聊", price: "1", role: "3" })).toBe(true);
  expect([await requested(), ann.me.role]).toEqual([[{ cid: king, state: 0, verifyState: 0 }], 1]);
  transaction(() => judgeCertificate(ann.me.uid, king));
  expect([await requested(), ann.me.role]).toEqual([[{ cid: king, state: 0, verifyState: 1 }], 1]);

  const { data } = await ann.ask(`account/certInfo?cid=${king}`);
  const [audio, seconds] = (data as { audio: string }).audio.split(":");
  expect([seconds, data]).toEqual(["12", expect.objectContaining({ level: 3, game_id: "桃桃", description: "加微信聊" })]);
  // certInfo gave path:12:0:0, so audio is the stored path. Sending it back without a new
  // recording keeps the voice and its 12 seconds, and the default description has no contact
  // details.
  expect(await apply({ audio, audioBase64: "" })).toBe(true);
  transaction(() => judgeCertificate(ann.me.uid, king));
  expect([await requested(), ann.me.role]).toEqual([[{ cid: king, state: 2, verifyState: 2 }], 3]);
  expect(offersOf(king).map(({ who }) => who.uid)).toContain(ann.me.uid);

  const [craft] = offeredSkillsOf(ann.me);
  expect(craft).toMatchObject({ voice: `${audio}:12`, level: "星耀", photos: [{ image: "upload/cover.webp" }] });
  const [way] = craft?.ways ?? [];
  const order = createOrder(createTestUser().me, { companion: ann.me.uid, way: way?.cid ?? 0 });
  // Level 3 gives 1000 + 500 * 3 = 2500 cents, and the first service leaves this base price
  // unchanged.
  expect(order.money).toBe(2500);

  const eve = createTestUser();
  const listed: { uid: number; _audio: string }[] = [];
  for (const page of [1, 2, 3]) {
    const { data } = await eve.ask(`home/list?cid=${way?.cid}&rank=multiple&page=${page}`);
    listed.push(...(data as typeof listed));
  }
  expect(listed.find(({ uid }) => uid === ann.me.uid)?._audio).toBe(`${audio}:12`);
});

test("an applicant who is suspended during the review is rejected", async () => {
  const { ann, apply } = applicant();
  expect(await apply()).toBe(true);
  // Set only after the application, because checkApplicant would already refuse role 2. The review
  // then rejects with the suspension as its reason and leaves the role alone.
  ann.me.role = 2;
  transaction(() => judgeCertificate(ann.me.uid, king));
  expect([ann.me.role, offeredSkillsOf(ann.me)]).toEqual([2, []]);
});

/*
 * Answers the pages on which a user applies to offer a skill: what he can apply for, his stored
 * application to fill the form again, and the submission. account/cert checks the form, stores a
 * new recording as a file and then calls applyForCertificate in a transaction. A failed check
 * throws a Refusal before that, so an earlier application stays as it was.
 */
import { createHash } from "node:crypto";
import { ageOf } from "../../../wire/age";
import { maxDescriptionLength } from "../../../wire/certificates";
import { hasVisibleText } from "../../../wire/hasVisibleText";
import type { RequestFields } from "../../../wire/requestSchema";
import { countCharacters } from "../../../wire/truncateText";
import { api, ReplyWithExtras } from "../../server/api";
import { registerCommand } from "../../server/control";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { storeFile } from "../../world/files";
import { transaction } from "../../world/kept";
import { mediaContainerOf } from "../../world/mediaContainerOf";
import { Refusal } from "../../world/Refusal";
import { soundDuration } from "../../world/soundDuration";
import { ownImage } from "../../world/uploads";
import {
  type Application,
  applicationOf,
  applyForCertificate,
  certificateStatesOf,
  checkApplicant,
  hasLargeOwnAvatar,
  judgeCertificate,
} from "./certificates";
import { needsCover, qualificationFor, qualifications } from "./qualifications";

api("category/index", ({ me }) => {
  const noCover = qualifications.filter(({ cid, pid }) => pid && !needsCover(cid)).map(({ cid }) => cid);
  const { mobile, role } = me;
  return new ReplyWithExtras(qualifications, {
    requested: certificateStatesOf(me),
    noCover,
    mobile: mobile || "0",
    role,
    iconOk: hasLargeOwnAvatar(me),
  });
});

api("category/getUploadedVideoNum", ({ me: { icon, name, sex, birthday } }) => {
  const demo = { icon: "life/f110055440-4.webp", description: "本人清晰正脸，光线明亮，不加遮挡" };
  return new ReplyWithExtras(undefined, { user: { icon, name, sex, year: ageOf(birthday, now()) }, demo });
});

api("account/certInfo", ({ me, form }) => {
  const application = applicationOf(me, form.cid);
  if (!application) return [];
  const { cover, voice, seconds, gameId, description, sign, level } = application;
  // The form sends the part before the first colon back as audio to keep the recording. An empty
  // voice stays empty instead of turning into :0:0:0.
  return { audio: voice && `${voice}:${seconds}:0:0`, cover, game_id: gameId, description, sign, level };
});

/** Takes a new recording. Without one the earlier recording stays, if the form still names it. */
async function voiceIn(
  me: Account,
  { cid, audio, audioBase64, duration: seconds }: RequestFields["account/cert"],
): Promise<Pick<Application, "voice" | "seconds">> {
  if (!audioBase64) {
    const { voice = "", seconds = 0 } = applicationOf(me, cid) ?? {};
    // Only the path stored for this user and skill is accepted, so a form can't name some other
    // file. Without an application both may be empty; the caller then refuses the empty voice.
    if (audio !== voice) throw new Refusal("语音无效，请重新录制");
    return { voice, seconds };
  }
  if (!Number.isInteger(seconds) || seconds < 1 || seconds > 3600) throw new Refusal("语音太短，请重新录制");
  const sound = new Uint8Array(Buffer.from(audioBase64, "base64"));
  const container = mediaContainerOf(sound);
  if (!container) throw new Refusal("语音格式不支持，请重新录制");
  // The uid goes into the hash, so equal recordings of two users get different paths and don't
  // share a file. The same sound from the same user gives the same path again.
  const path = `voice/${createHash("sha256").update(`${me.uid}`).update(sound).digest("hex").slice(0, 24)}.${container}`;
  await storeFile(path, `audio/${container}`, sound, me.uid);
  // The measured length wins; the one from the form counts only if none could be measured. 12.9
  // becomes 12, and 0.4 becomes 1.
  return { voice: path, seconds: Math.max(1, Math.floor(soundDuration(sound) ?? seconds)) };
}

function coverIn(me: Account, cid: number, cover: string): string {
  if (!needsCover(cid)) return me.icon;
  if (cover !== applicationOf(me, cid)?.cover && !ownImage(me, cover)) throw new Refusal("请上传技能封面");
  return cover;
}

api("account/cert", async ({ me, form }) => {
  checkApplicant(me);
  const asked = qualificationFor(form.cid);
  if (!asked) throw new Refusal("该资质不存在");
  const { cid, levels = [] } = asked;
  const description = form.description.trim();
  if (!hasVisibleText(description) || countCharacters(description) > maxDescriptionLength)
    throw new Refusal(`接单说明需为1到${maxDescriptionLength}个字`);
  // Skills without levels get 0, whatever the form says, which leads to the base price of 1000 in
  // pass.
  const level = levels.length ? form.level : 0;
  if (levels.length && !levels.some(({ id }) => id === `${level}`)) throw new Refusal("请选择级别");
  const gameId = asked.game_id_need ? form.game_id.trim() : "";
  if (asked.game_id_need && (!hasVisibleText(gameId) || countCharacters(gameId) > 40)) throw new Refusal("请输入你的游戏ID");
  const cover = coverIn(me, cid, form.cover);
  // Comes after the checks of the other fields because it may write a file: a refused level or
  // cover leaves none behind.
  const voice = await voiceIn(me, form);
  if (!voice.voice) throw new Refusal("请录制技能语音");
  await transaction(() => applyForCertificate(me, { cid, cover, ...voice, description, sign: form.sign, level, gameId }));
});

declare module "../../server/control" {
  interface Commands {
    /** Decides the user's open applications now. */
    judge(args: { uid: number }): void;
  }
}

registerCommand("judge", ({ uid }) => {
  const me = accounts.get(uid);
  // The list also holds decided applications and skills held without one; judgeCertificate ignores
  // whatever has no application in state 0. An unknown uid judges nothing.
  for (const { cid } of me ? certificateStatesOf(me) : []) judgeCertificate(uid, cid);
});

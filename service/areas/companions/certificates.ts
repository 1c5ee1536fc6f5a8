import type { CertificateRequest } from "../../../wire/certificates";
import { type Account, accounts } from "../../world/accounts";
import { dropFile } from "../../world/files";
import { persistentMap } from "../../world/kept";
import { persistentTimers } from "../../world/persistentTimers";
import { Refusal } from "../../world/Refusal";
import { ownImage } from "../../world/uploads";
import { sendMessage, systemSenderUid } from "../chat/messages";
import { syncAccount } from "../pay/purse";
import { deleteCompanionSkills, offeredSkillsOf, saveCompanionSkill, serviceOptionsFor, toSkillPhoto } from "./companionSkills";
import { qualificationFor, qualifications } from "./qualifications";
import { orderTallyFor } from "./ratings";
import { skillLevels } from "./skills";

/** A user's application to offer a skill. */
export interface Application {
  cid: number;
  /** Paths in the storage. */
  cover: string;
  voice: string;
  /** The length of the recording. */
  seconds: number;
  description: string;
  sign: string;
  /** An index in `skillLevels`. */
  level: number;
  gameId: string;
}

const applications = persistentMap<number, Map<number, Application & { verifyState: number }>>("applications");
const review = 20_000;

export const applicationOf = ({ uid }: Account, cid: number) => applications.get(uid)?.get(cid);

const sharp = 200;
/** Whether the avatar is the user's own picture and large enough to recognise him. */
export function hasLargeOwnAvatar(me: Account): boolean {
  const { width = 0, height = 0 } = ownImage(me, me.icon) ?? {};
  return Math.min(width, height) >= sharp;
}

const enough = 10;
/** Whether the companion has served enough orders to get further skills without a review. */
const isTrusted = (me: Account) => me.role === 3 && orderTallyFor(me).done >= enough;

export function certificateStatesOf(me: Account): CertificateRequest[] {
  const held = new Set(offeredSkillsOf(me).map(({ cid }) => cid));
  const beforeAny = isTrusted(me) ? 3 : undefined;
  return qualifications.flatMap(({ cid, pid }) => {
    const isHeld = held.has(cid);
    const verifyState = applicationOf(me, cid)?.verifyState ?? (isHeld ? 2 : beforeAny);
    return pid && verifyState !== undefined ? { cid, state: isHeld ? 2 : 0, verifyState } : [];
  });
}

/** Contact details in a description, which would lead users out of the app. */
const contacts = /微信|weixin|[vVwW][xX]|QQ|qq|[加➕]\s*[vV]|手机号|(\d[\s-]?){7,}/;

/** The reason to reject an application; undefined if it passes. */
const faultIn = ({ description }: Application) => (contacts.test(description) ? "接单说明里不能留联系方式" : undefined);

const suspended = "你的接单资格已被停用";

const qualificationName = (cid: number) => qualificationFor(cid)?.name ?? "";

function pass(me: Account, { cid, cover, voice, seconds, description, level }: Application) {
  const old = offeredSkillsOf(me).find((craft) => craft.cid === cid);
  saveCompanionSkill(me, {
    cid,
    level: skillLevels[level] ?? "",
    photos: [toSkillPhoto(cover)],
    voice: `${voice}:${seconds}`,
    description,
    tags: [],
    ways: old?.ways ?? serviceOptionsFor(cid, 1000 + 500 * level),
  });
  me.role = 3;
  syncAccount(me);
  sendMessage(systemSenderUid, me.uid, `恭喜，你申请的${qualificationName(cid)}资质已通过，现在可以接受邀约了`);
}

/** Decides an application that waits for its review. */
export function judgeCertificate(uid: number, cid: number) {
  const [me, application] = [accounts.get(uid), applications.get(uid)?.get(cid)];
  if (!me || application?.verifyState !== 0) return;
  const fault = me.role === 2 ? suspended : faultIn(application); // the companion may have been suspended meanwhile
  application.verifyState = fault ? 1 : 2;
  if (fault) sendMessage(systemSenderUid, uid, `你申请的${qualificationName(cid)}资质未通过：${fault}。修改后可以再次提交`);
  else pass(me, application);
}

const reviews = persistentTimers<string>("certificateReviews", (key) => {
  const [uid = 0, cid = 0] = key.split(" ").map(Number);
  judgeCertificate(uid, cid);
});

/** Deletes a closed account's applications and skills, with their files. */
export function deleteCompanionRecords(me: Account) {
  const own = [...(applications.get(me.uid)?.values() ?? [])];
  applications.delete(me.uid);
  for (const { cover, voice } of own) for (const path of [cover, voice]) dropFile(path, me.uid);
  deleteCompanionSkills(me);
}

/** Refuses a user who does not meet the general conditions for companions. */
export function checkApplicant(me: Account) {
  if (!me.mobile) throw new Refusal("请先绑定手机号");
  if (me.role === 0) throw new Refusal("请先完善个人资料");
  if (me.role === 2) throw new Refusal(suspended);
  if (!hasLargeOwnAvatar(me)) throw new Refusal("您现有的头像不清晰，请更换高清的大图后再申请");
}

/** Stores an application and starts its review. A new one replaces the one before. */
export function applyForCertificate(me: Account, application: Application) {
  const { cid } = application;
  const isExempt = certificateStatesOf(me).some((one) => one.cid === cid && one.verifyState === 3);
  applications.getOrCreateMap(me.uid).set(cid, { ...application, verifyState: 0 });
  if (isExempt) judgeCertificate(me.uid, cid);
  else reviews.set(`${me.uid} ${cid}`, review);
}

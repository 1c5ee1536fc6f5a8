import type { CertificateCategory } from "../../../wire/certificates";
import type { UntrustedFields } from "../../../wire/replies";
import { toBool, toInt, toItems, toList, toObject, toText } from "../../base/read";
import { ask, askReply } from "../../base/requests/ask";

export type SkillCategory = ReturnType<typeof readCategory>;
export type Categories = Awaited<ReturnType<typeof loadCategories>>;
export type Application = NonNullable<Awaited<ReturnType<typeof loadApplication>>>;
export type ApplicantInfo = Awaited<ReturnType<typeof loadApplicantInfo>>;

function readCategory(sent: UntrustedFields<CertificateCategory>) {
  const levels = toItems(sent.levels, ({ id, title }) => ({ id: toInt(id), label: toText(title) }));
  return {
    cid: toInt(sent.cid),
    /** The `cid` of the skill's heading; 0 for a heading itself. */
    pid: toInt(sent.pid),
    name: toText(sent.name),
    icon: toText(sent.icon),
    description: toText(sent.description),
    condition: toText(sent.cond),
    /** Empty if no level can be chosen. */
    levels: toInt(sent.level) > 0 ? levels : [],
    needsGameId: toInt(sent.game_id_need) > 0,
    /** Only reported to the service, because the form has no field for a video. */
    asksVideo: toInt(sent.video_need) > 0 && toInt(sent.video_id) > 0,
    needsVoice: toInt(sent.audio_need) > 0,
    voiceHint: sent.audio_description === undefined ? undefined : toText(sent.audio_description),
    coverHint: toText(sent.cover_description),
    example: toText(sent.example),
  };
}

/** Loads what can be applied for, and the state of the user's applications. */
export async function loadCategories(signal: AbortSignal) {
  const reply = await askReply("category/index", { query: { version: 1 }, signal });
  return {
    categories: toItems(reply.data, readCategory),
    requested: toItems(reply.requested, ({ cid, state, verifyState }) => ({
      cid: toInt(cid),
      isHeld: toInt(state) === 2,
      verifyState: verifyState === undefined ? -1 : toInt(verifyState),
    })),
    noCover: toList(reply.noCover).map((cid) => toInt(cid)),
    hasPhone: toInt(reply.mobile) > 0,
    isNew: toInt(reply.role) === 0,
    hasClearFace: toBool(reply.iconOk),
  };
}

/** Loads the state of an application, about which the staff may have decided meanwhile. */
export const loadVerifyState = async (cid: number, signal: AbortSignal) =>
  (await loadCategories(signal)).requested.find((one) => one.cid === cid)?.verifyState ?? -1;

/** Loads the content of an earlier application; undefined if none is stored. */
export async function loadApplication(cid: number, signal: AbortSignal) {
  const data = await ask("account/certInfo", { query: { cid }, signal });
  if (!data || Array.isArray(data)) return undefined;
  const sent = toObject(data) as Record<string, unknown>;
  const [path = "", seconds, ...more] = toText(sent.audio).split(":");
  const isVoice = more.length === 2;
  return {
    cover: toText(sent.cover),
    audio: isVoice ? path : "",
    duration: isVoice ? toInt(seconds) : 0,
    gameId: toText(sent.game_id),
    description: toText(sent.description),
    sign: toText(sent.sign),
    level: toInt(sent.level),
  };
}

/** Loads the applicant's public data, and an example of an acceptable portrait. */
export async function loadApplicantInfo({ cid, asksVideo }: SkillCategory, signal: AbortSignal) {
  const reply = await askReply("category/getUploadedVideoNum", { query: { cid, video: asksVideo }, signal });
  const [user, demo] = [toObject(reply.user), toObject(reply.demo)];
  return {
    user: { icon: toText(user.icon), name: toText(user.name), sex: toInt(user.sex), age: toInt(user.year) },
    demo: { icon: toText(demo.icon), description: toText(demo.description) },
  };
}

interface Sent extends Application {
  /** A new recording. */
  audioBase64: string;
}

export const sendApplication = (cid: number, { gameId, ...rest }: Sent) =>
  ask("account/cert/", { query: { version: 1 }, form: { cid, ...rest, game_id: gameId }, seconds: 60 });

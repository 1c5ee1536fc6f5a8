import { isUnrecallable } from "../../../wire/cards";
import { hasVisibleText } from "../../../wire/hasVisibleText";
import { type ImContent, type ImRequestFields, imErrorCodes, maxTextLength } from "../../../wire/im";
import { isSmallPicture } from "../../../wire/isSmallPicture";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts, isSilenced } from "../../world/accounts";
import { now } from "../../world/clock";
import { storedFile } from "../../world/files";
import { groups } from "./groups";
import { extraTypeIn, maySend } from "./kinds";
import { messageFloods } from "./messageFloods";
import { messageLog } from "./messageLog";
import { sendReceipt } from "./sendReceipt";
import { noteWritten } from "./written";

export class ImRefusal extends Error {
  readonly code: number;

  constructor(why: keyof typeof imErrorCodes) {
    super(`Refused with ${imErrorCodes[why]}`);
    this.code = imErrorCodes[why];
  }
}

const maxBytes = 128 * 1024;
/** The bytes that each message takes besides its content. */
const frame = 400;
const recallable = 3 * 60_000;
const minute = 60_000;
const objects = new Map<unknown, string>([
  ["text", "RC:TxtMsg"],
  ["image", "RC:ImgMsg"],
  ["voice", "RC:VcMsg"],
  ["map", "RC:LBSMsg"],
]);

const recent = new Map<number, number[]>();

/** Allows five messages a second. */
function checkPace(uid: number) {
  const times = (recent.get(uid) ?? []).filter((time) => now() - time < 1000);
  if (times.length >= 5) throw new ImRefusal("tooMany");
  recent.set(uid, [...times, now()]);
}

/** Whether a user accepts messages from this account. */
export function mayReach(me: Account, uid: number): boolean {
  const other = accounts.get(uid);
  if (!other || accountRelations.isEitherBlocked(me.uid, uid)) return false;
  return other.strangers || uid === me.uid || accountRelations.isFollowing(uid, me.uid);
}

function checkGroup(me: Account, id: number) {
  if (!groups.member(id, me.uid)) throw new ImRefusal("notMember");
  if (groups.isMuted(id, me.uid)) throw new ImRefusal("muted");
}

const text = (value: unknown) => (typeof value === "string" ? value : undefined);
const fileAt = (path: string) => (path.startsWith("/storage/im/") ? storedFile(path.slice("/storage/".length)) : undefined);
/** The path of an uploaded file if it has the right type, or else readers would load a video as a picture. */
const media = (value: unknown, kind: "image" | "audio") => {
  const path = text(value);
  return path && fileAt(path)?.type.startsWith(`${kind}/`) ? path : undefined;
};

const maxSeconds = 60;
/** The length in whole seconds, read from the file. If that fails, the sender's value is used. */
const voiceLength = ({ uri, duration }: ImContent) =>
  Math.min(maxSeconds, Math.max(1, Math.floor(fileAt(text(uri) ?? "")?.seconds ?? Math.round(Number(duration) || 1))));

/** Keeps only the fields that this type of message has, and adds the true sender. */
function cleanContent(me: Account, given: ImContent): ImContent {
  const { type = "" } = given;
  const fields = {
    type,
    content: text(given.content),
    extra: text(given.extra),
    thumb: type === "image" && isSmallPicture(given.thumb) ? given.thumb : undefined,
    imageUrl: media(given.imageUrl, "image"),
    uri: media(given.uri, "audio"),
    duration: type === "voice" ? voiceLength(given) : undefined,
    user: { id: `${me.uid}`, name: me.name, portraitUri: me.icon },
  };
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined));
}

/** Whether a message is short enough, and a text has visible characters. Only thumbnails may be long. */
const isFit = ({ type, content = "", extra = "" }: ImContent, bytes: number) =>
  bytes <= maxBytes && Math.max(content.length, extra.length) <= maxTextLength && (type !== "text" || hasVisibleText(content));

/** Accepts a message from a client. A repeated one is ignored. */
export function acceptMessage(me: Account, { messageUId, conversationType, targetId, content: given }: ImRequestFields["send"]) {
  if (!text(messageUId)?.startsWith(`${me.uid}.`) || messageUId.length > 64 || !given) throw new ImRefusal("unfit");
  if (messageLog.get(messageUId)) return;
  const objectName = objects.get(given.type);
  const content = cleanContent(me, given);
  const bytes = Buffer.byteLength(JSON.stringify(content)) + frame;
  if (!objectName || !isFit(content, bytes)) throw new ImRefusal("unfit");
  if (content.extra && !maySend(me.uid, content.type, content.extra)) throw new ImRefusal("unfit");
  if (isSilenced(me)) throw new ImRefusal("banned");
  const type = conversationType === "group" ? "group" : "private";
  const to = Number(targetId);
  if (type === "group") checkGroup(me, to);
  else if (!mayReach(me, to)) throw new ImRefusal("blocked");
  checkPace(me.uid);
  if (type === "group" ? messageFloods.toGroup(me.uid, bytes) : messageFloods.toPerson(me.uid, to, bytes))
    throw new ImRefusal("unfit");
  if (type === "private") noteWritten(me.uid, to);
  messageLog.post({ messageUId, from: me.uid, type, to, objectName, content });
}

/** Recalls a message. Allows a minute more than clients do, as their clocks differ. */
export function recallMessage(me: Account, messageUId: string) {
  const sent = messageLog.get(messageUId);
  if (sent?.from !== me.uid || now() - sent.sentTime > recallable + minute) throw new ImRefusal("tooLate");
  const { type, extra } = sent.content;
  if (isUnrecallable(type, extraTypeIn(extra))) throw new ImRefusal("unfit");
  if (sent.objectName !== "RC:RcNtf") messageLog.recall(sent);
}

export function noteSeen(me: Account, { conversationType, targetId, upTo, receipt }: ImRequestFields["seen"]) {
  const [other, time] = [Number(targetId), Number(receipt) || 0];
  messageLog.see(me.uid, conversationType, other, Number(upTo) || 0);
  if (conversationType === "private") messageFloods.endFor(me.uid, other);
  if (time > now() + minute) return; // a receipt cannot be for messages of the future
  if (conversationType === "private") sendReceipt(me.uid, other, time);
}

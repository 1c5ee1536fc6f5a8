import { isUnrecallable } from "../../../wire/cards";
import { hasVisibleText } from "../../../wire/hasVisibleText";
import { type ImContent, type ImRequestFields, imErrorCodes, longestText } from "../../../wire/im";
import { isSmallPicture } from "../../../wire/isSmallPicture";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts, isSilenced } from "../../world/accounts";
import { now } from "../../world/clock";
import { storedFile } from "../../world/files";
import { groups } from "./groups";
import { kindIn, maySend } from "./kinds";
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

const largest = 128 * 1024;
/** What each message takes beside its content. */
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

/** Five messages a second. */
function checkPace(uid: number) {
  const times = (recent.get(uid) ?? []).filter((time) => now() - time < 1000);
  if (times.length >= 5) throw new ImRefusal("tooMany");
  recent.set(uid, [...times, now()]);
}

/** Whether somebody takes messages of this account. */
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
/** A film that calls itself a picture would be fetched by whoever looks at the chat. */
const media = (value: unknown, kind: "image" | "audio") => {
  const path = text(value);
  return path && fileAt(path)?.type.startsWith(`${kind}/`) ? path : undefined;
};

const longest = 60;
/** In whole seconds, as its file plays. One that cannot be read lasts as long as its sender says. */
const voiceLength = ({ uri, duration }: ImContent) =>
  Math.min(longest, Math.max(1, Math.floor(fileAt(text(uri) ?? "")?.seconds ?? Math.round(Number(duration) || 1))));

/** Only what a message of its kind has, signed with the true sender. */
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

/** Only a picture's small copy may take more room than what people write. */
const isFit = ({ type, content = "", extra = "" }: ImContent, bytes: number) =>
  bytes <= largest && Math.max(content.length, extra.length) <= longestText && (type !== "text" || hasVisibleText(content));

/** A message of a client. One that was sent again is still the same. */
export function takeMessage(me: Account, { messageUId, conversationType, targetId, content: given }: ImRequestFields["send"]) {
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

/** A little longer than clients offer it: their clocks differ. */
export function recallMessage(me: Account, messageUId: string) {
  const sent = messageLog.get(messageUId);
  if (sent?.from !== me.uid || now() - sent.sentTime > recallable + minute) throw new ImRefusal("tooLate");
  const { type, extra } = sent.content;
  if (isUnrecallable(type, kindIn(extra))) throw new ImRefusal("unfit");
  if (sent.objectName !== "RC:RcNtf") messageLog.recall(sent);
}

export function noteSeen(me: Account, { conversationType, targetId, upTo, receipt }: ImRequestFields["seen"]) {
  const [other, time] = [Number(targetId), Number(receipt) || 0];
  messageLog.see(me.uid, conversationType, other, Number(upTo) || 0);
  if (conversationType === "private") messageFloods.endFor(me.uid, other);
  if (time > now() + minute) return; // nobody has read what is still to be written
  if (conversationType === "private") sendReceipt(me.uid, other, time);
}

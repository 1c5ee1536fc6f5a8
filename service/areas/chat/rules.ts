import { isDeed } from "../../../wire/cards";
import { type Content, failures, type ImQuestions, longestText } from "../../../wire/im";
import { isSmallPicture } from "../../../wire/isSmallPicture";
import { isVisible } from "../../../wire/isVisible";
import { type Account, accounts, isSilenced } from "../../world/accounts";
import { now } from "../../world/clock";
import { storedFile } from "../../world/files";
import { relations } from "../../world/relations";
import { floods } from "./floods";
import { groups } from "./groups";
import { kindIn, maySend } from "./kinds";
import { mail } from "./mail";
import { sendReceipt } from "./sendReceipt";
import { noteWritten } from "./written";

export class Refused extends Error {
  readonly code: number;

  constructor(why: keyof typeof failures) {
    super(`Refused with ${failures[why]}`);
    this.code = failures[why];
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
  if (times.length >= 5) throw new Refused("tooMany");
  recent.set(uid, [...times, now()]);
}

/** Whether somebody takes messages of this account. */
export function mayReach(me: Account, uid: number): boolean {
  const other = accounts.get(uid);
  if (!other || relations.isApart(me.uid, uid)) return false;
  return other.strangers || uid === me.uid || relations.isFollowing(uid, me.uid);
}

function checkGroup(me: Account, id: number) {
  if (!groups.member(id, me.uid)) throw new Refused("notMember");
  if (groups.isMuted(id, me.uid)) throw new Refused("muted");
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
const voiceLength = ({ uri, duration }: Content) =>
  Math.min(longest, Math.max(1, Math.floor(fileAt(text(uri) ?? "")?.seconds ?? Math.round(Number(duration) || 1))));

/** Only what a message of its kind has, signed with the true sender. */
function cleanContent(me: Account, given: Content): Content {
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
const isFit = ({ type, content = "", extra = "" }: Content, bytes: number) =>
  bytes <= largest && Math.max(content.length, extra.length) <= longestText && (type !== "text" || isVisible(content));

/** A message of a client. One that was sent again is still the same. */
export function takeMessage(me: Account, { messageUId, conversationType, targetId, content: given }: ImQuestions["send"]) {
  if (!text(messageUId)?.startsWith(`${me.uid}.`) || messageUId.length > 64 || !given) throw new Refused("unfit");
  if (mail.get(messageUId)) return;
  const objectName = objects.get(given.type);
  const content = cleanContent(me, given);
  const bytes = Buffer.byteLength(JSON.stringify(content)) + frame;
  if (!objectName || !isFit(content, bytes)) throw new Refused("unfit");
  if (content.extra && !maySend(me.uid, content.type, content.extra)) throw new Refused("unfit");
  if (isSilenced(me)) throw new Refused("banned");
  const type = conversationType === "group" ? "group" : "private";
  const to = Number(targetId);
  if (type === "group") checkGroup(me, to);
  else if (!mayReach(me, to)) throw new Refused("blocked");
  checkPace(me.uid);
  if (type === "group" ? floods.toGroup(me.uid, bytes) : floods.toPerson(me.uid, to, bytes)) throw new Refused("unfit");
  if (type === "private") noteWritten(me.uid, to);
  mail.post({ messageUId, from: me.uid, type, to, objectName, content });
}

/** A little longer than clients offer it: their clocks differ. */
export function recallMessage(me: Account, messageUId: string) {
  const sent = mail.get(messageUId);
  if (sent?.from !== me.uid || now() - sent.sentTime > recallable + minute) throw new Refused("tooLate");
  const { type, extra } = sent.content;
  if (isDeed(type, kindIn(extra))) throw new Refused("unfit");
  if (sent.objectName !== "RC:RcNtf") mail.recall(sent);
}

export function noteSeen(me: Account, { conversationType, targetId, upTo, receipt }: ImQuestions["seen"]) {
  const [other, time] = [Number(targetId), Number(receipt) || 0];
  mail.see(me.uid, conversationType, other, Number(upTo) || 0);
  if (conversationType === "private") floods.endFor(me.uid, other);
  if (time > now() + minute) return; // nobody has read what is still to be written
  if (conversationType === "private" && !relations.isApart(me.uid, other)) sendReceipt(me.uid, other, time);
}

/*
 * Turns a chat message into coloured pieces of text, badges and pictures, without drawing anything
 * itself. messagePartsOf picks a writer by the message's type, and the writer reads the loosely
 * typed extra through toInt, toText and toObject, so numbers may also come as strings. The two
 * writers about gifts share giftOf for the picture and count. No state is kept between messages.
 * mountPictureOf also serves the welcome banners, where its result helps to decide the size of the
 * banner.
 */
import { truncateText } from "../../../../../wire/truncateText";
import { storageUrl } from "../../../../base/media/imageUrl";
import { toInt, toObject, toText } from "../../../../base/read";
import { getVipColor } from "../../../../base/words/getVipColor";
import { giftPictureUrl } from "../../../../kit/gift/giftPictureUrl";
import type { RoomMessage } from "../../session/RoomMessage";
import { R } from "../R";

type Extra = Record<string, unknown>;
export type MessageBadge = "position" | "guard" | "mount" | "title" | "vip";

/** A piece of a message's text. Without `color` it is as pale as the names. */
export interface Words {
  text: string;
  color?: string;
}

/** The parts of a chat message, from left to right. */
export interface MessageParts {
  /**
   * Stands before the badges, unlike words, which follow them. Only the greeting sets it.
   */
  lead?: string;
  badges?: MessageBadge[];
  words: Words[];
  /** The picture of an emote whose sender has no seat. */
  emote?: string;
  /** A gift, drawn over the end of the message. Without `picture` a general one is shown. */
  gift?: { picture?: string; count: string };
}

const white = "#fff";
const red = "#f44336";
const orange = "#faa619";
const sand = "#e6d8a7";
const cyan = "#57e2ff";
const grey = "#afafaf";

const inColor = (text: string, color: string): Words => ({ text, color });

/** The picture and the number of a gift. Some gifts bring a picture, the others have one by their id. */
function giftOf(extra: Extra): NonNullable<MessageParts["gift"]> {
  // Without a gift object the price takes the place of the number, and picture stays unset so that
  // the general one is shown.
  if (!extra.gift) return { count: `x ${toText(extra.price)}` };
  const { id, image, _num } = toObject(extra.gift);
  // The message's own picture wins over the one found by id. A gift with _num 5 gets the count "x
  // 5".
  return { picture: image ? storageUrl(toText(image)) : giftPictureUrl(toInt(id)), count: `x ${toText(_num)}` };
}

function emoteOf(name: string) {
  // The name itself tells the folder: one that contains "_new" is looked up in the "small"
  // subfolder.
  const folder = name.includes("_new") ? "static/emote_new/small" : "static/emote_new";
  return `${storageUrl(`${folder}/${name}.gif`)}?version=7&x-oss-process=image/resize,m_fixed,w_60,h_60`;
}

function talk({ user, message, extra }: RoomMessage): MessageParts {
  // A missing sender or a uid of 0 gives a row of dashes without badges, and the message's text is
  // not shown.
  if (!user?.uid) return { words: [{ text: "-----------" }] };
  const name = { text: `${user.name}：` };
  const badges: MessageBadge[] = ["position", "guard", "title", "vip"];
  // An emote replaces the text, so only the name remains in words.
  if (extra.emote) return { badges, words: [name], emote: emoteOf(toText(extra.emote)) };
  return { badges, words: [name, inColor(message, getVipColor(toInt(extra.vip_new)))] };
}

/** The greeting of a new visitor. Shortens his name if all kinds of badges stand beside it. */
function welcome({ extra }: RoomMessage): MessageParts {
  const title = toInt(extra.title);
  // All four must hold: a guard value other than 0, a mount with an id, a title from 1 to 5 and a
  // VIP level above 0. If one is missing, a badge's room is free and the name stays whole.
  const isFull = toInt(extra.defends) && mountPictureOf(extra) && title >= 1 && title <= 5 && toInt(extra.vip_new) > 0;
  const name = toText(extra.name);
  return {
    lead: `${R.string("welcome")} `,
    badges: ["guard", "mount", "title", "vip"],
    words: [inColor(isFull ? truncateText(name, 5) : name, getVipColor(toInt(extra.vip_new)))],
  };
}

/** The picture of a visitor's mount. */
export function mountPictureOf(extra: Extra): string | undefined {
  // A mounts object without an id counts as no mount. Callers rely on undefined here, because
  // readWelcome makes a banner large for any other value.
  const id = toText(toObject(extra.mounts).id);
  return id ? giftPictureUrl(toInt(id)) : undefined;
}

function present({ extra }: RoomMessage): MessageParts {
  const to = toText(extra.to);
  const words: Words[] = [{ text: toText(extra.from) }];
  // A missing or zero "box-gift" means a plain gift: sender, verb and receiver. Above 0 the gift
  // came out of a box, and the receiver's name is part of the translated sentence instead.
  if (toInt(extra["box-gift"]) <= 0) words.push(inColor(` ${R.string("room_tab_item_package")} `, red), inColor(to, white));
  else {
    // A price of 99 adds the praise, 98 does not.
    const isDear = toInt(toObject(extra.gift).price) >= 99;
    if (isDear) words.push(inColor(` ${R.string("room_true_love")}`, "#ff81ce"));
    // The comma joins the sentence to the praise before it. Without praise a space keeps it apart
    // from the sender's name.
    words.push(inColor((isDear ? "，" : " ") + R.string("room_open_box_for_who", to), white));
  }
  return { badges: ["guard", "title", "vip"], words, gift: giftOf(extra) };
}

function opening({ extra }: RoomMessage): MessageParts {
  // The limit is 9900 here, not 99 as in present, so the two must not be merged into one constant.
  const isDear = toInt(toObject(extra.gift).price) >= 9900;
  const words: Words[] = [{ text: toText(extra.from) }];
  if (isDear) words.push(inColor(R.string("room_much_popular"), "#fffc53"));
  words.push(inColor(`${isDear ? "，" : ""} ${R.string("room_open_boxs")} `, white));
  return { badges: ["guard", "title", "vip"], words, gift: giftOf(extra) };
}

function local({ message, extra }: RoomMessage): MessageParts {
  // Reads "nav-text1" to "nav-text3", which texts holds at the indexes 0 to 2.
  const texts = [1, 2, 3].map((number) => toText(extra[`nav-text${number}`])) as [string, string, string];
  // Keyed by "nav-type". All three variants are built before one is picked, so their fields have
  // to be readable even when absent.
  const words: Record<string, Words[]> = {
    inputGameId: [{ text: message }, inColor(toText(extra["nav-text"]), orange)],
    inviteFriend: [{ text: message + texts[0] }, inColor(texts[1], orange), { text: texts[2] }],
    security: [inColor(message, "#ffc900")],
  };
  // A notice without a known "nav-type", such as the room's description, shows its bare message.
  return { words: words[toText(extra["nav-type"])] ?? [{ text: message }] };
}

const closing = ({ extra }: RoomMessage): MessageParts => ({
  words: [
    { text: R.string("room_will_close_few_mins", toInt(extra.seconds)) },
    inColor(` ${R.string("room_invite_friend")} `, orange),
    { text: R.string("room_sit_down") },
  ],
});

function match({ extra }: RoomMessage): MessageParts {
  // Other subtypes bring their finished text in extra.message, not in the message field that plain
  // and talk use.
  if (extra.sub_type !== "black") return { words: [{ text: toText(extra.message) }] };
  const words = [
    { text: R.string("room_match_black") },
    inColor(toText(extra.name), sand),
    { text: R.string("room_match_black_begins", toText(extra.ta)) },
    inColor(R.string("room_match_black_gift"), cyan),
    { text: R.string("room_match_black_ends") },
  ];
  return { words };
}

function piece({ extra }: RoomMessage): MessageParts {
  // Without a gift there is nothing to tell, so the row has neither words nor badges. An empty
  // gift object still passes and leaves the name at the end blank.
  if (!extra.gift) return { words: [] };
  const words = [
    inColor(R.string("room_piece_collects", truncateText(toText(extra.from), 6)), grey),
    inColor(R.string("room_piece_name"), sand),
    inColor(R.string("room_piece_gets"), grey),
    inColor(toText(toObject(extra.gift).name), cyan),
  ];
  return { badges: ["vip", "title"], words };
}

const plain = ({ message }: RoomMessage): MessageParts => ({ words: [inColor(message, white)] });

/**
 * The Record type demands a writer for each message type, so a new type in RoomMessage does not
 * compile until it has an entry here.
 */
const writers: Record<RoomMessage["type"], (message: RoomMessage) => MessageParts> = {
  message: talk,
  notify: welcome,
  package: present,
  box: opening,
  system: plain,
  local,
  closenotify: closing,
  guess: plain,
  wolf: plain,
  match,
  piece,
};

export const messagePartsOf = (message: RoomMessage) => writers[message.type](message);

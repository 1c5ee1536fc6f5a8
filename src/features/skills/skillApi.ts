/*
 * Asks the service for a skill, for the ratings of one order option and for score statistics, and
 * turns the replies into the objects that the pages draw. Each loader passes its abort signal to
 * `ask` and then converts the reply field by field with the reading helpers. The exported types
 * are derived from these results, so the readers are the one place where the shapes are defined.
 */
import type { UntrustedFields } from "../../../wire/replies";
import type { Serial } from "../../../wire/requestSchema";
import { photoTypes, type SkillPage, type SkillPhoto, type SkillRating, type SkillServiceOption } from "../../../wire/skills";
import { storageUrl, trustedImageUrl } from "../../base/media/imageUrl";
import { readVoiceIntro } from "../../base/media/readVoiceIntro";
import { oneOf, toDouble, toInt, toItems, toList, toObject, toSerial, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { Session } from "../../base/session/Session";
import { readServiceType } from "../../kit/orders/serviceTypeName";
import type { SkillRef } from "./register";

export type Skill = ReturnType<typeof readSkill>;
export type OrderOption = Skill["ways"][number];
export type Photo = Skill["photos"][number];
export type Ratings = Awaited<ReturnType<typeof loadRatings>>;
export type Rating = Ratings["rows"][number];

/**
 * `large` is the file that the viewer opens: the stored video for a video, otherwise a resized
 * form of the image. It also serves as the photo's identity, because `SkillModel.view` drops
 * duplicates and finds the tapped photo by it.
 */
const readPhoto = ({ image, type, path }: UntrustedFields<SkillPhoto>) => {
  const isVideo = oneOf(photoTypes, type) === "video";
  return {
    image: toText(image),
    isVideo,
    large: isVideo ? storageUrl(toText(path)) : trustedImageUrl(toText(image), "!skill750"),
  };
};

/**
 * The two ids are not interchangeable: `id` marks the chosen option and loads its ratings, while
 * `cid` goes into the order.
 */
const readOffer = ({ id, cid, type, num, _price, uint, cheap }: UntrustedFields<SkillServiceOption>) => ({
  id: toSerial(id),
  /** The id that an order needs. */
  cid: toInt(cid),
  type: readServiceType(type),
  count: toInt(num),
  /** The price of one unit, in whole cents. */
  price: toInt(_price),
  unit: toText(uint),
  isCheapest: toInt(cheap) > 0,
});

function readSkill(sent: UntrustedFields<SkillPage>) {
  const { level, audio, description, tags, score } = toObject(sent.skill);
  const category = toObject(sent.skill_category);
  // Being online takes two facts, an `online_dateline` above 0 and an `online_status` of 0.
  // Without the first, `lastSeen` is empty too.
  return {
    uid: toInt(sent.uid),
    name: toText(sent.name),
    icon: toText(sent.icon),
    /** The order option that is chosen at first, and the `cid` that it orders. */
    id: toSerial(sent.id),
    cid: toInt(sent.cid),
    pid: toInt(sent.pid),
    title: toText(category.name),
    picture: toText(category.icon),
    level: toText(level),
    voice: readVoiceIntro(audio),
    description: toText(description),
    tags: toItems(tags, ({ title }) => toText(title) || undefined),
    score: toDouble(score),
    photos: toItems(sent.photos, readPhoto),
    ways: toItems(sent.skills, readOffer),
    isBusy: toInt(sent.service_busy) > 0,
    isOnline: toInt(sent.online_dateline) > 0 && toInt(sent.online_status) === 0,
    /** How long ago the companion was online, in the service's words. */
    lastSeen: toInt(sent.online_dateline) > 0 ? toText(sent.online_dateline_diff) : "",
    city: toText(sent.city),
    position: toText(sent.position),
    rid: toInt(sent.roomId),
  };
}

/**
 * `pid` may be 0, as in the link `/skill/7/0/55`, and then `id` tells which offer is meant. Both
 * are sent in either case.
 */
export async function loadSkill({ uid, pid, fromUid, id }: SkillRef, signal: AbortSignal): Promise<Skill> {
  // a link may lack `fromUid` and `id`
  const query = { pid, uid, version: 1, fromUid: fromUid || Session.uid, id: id || "0" } as const;
  return readSkill(toObject(await ask("profile/skill/", { query, signal })));
}

const readRating = (sent: UntrustedFields<SkillRating>) => {
  // The same field is read twice: as an integer for the substitute scores, and with its fraction
  // for the stars in the row.
  const star = toInt(sent.star);
  // A text such as "5,4,5" gives three scores. An empty text splits into one empty part, so its
  // length is 1 and the overall score is used.
  const stars = toText(sent.nstardesc).split(",");
  // The gift is given only if all three order fields have text. `money` is then divided by 100 and
  // cut, so 1250 becomes 12.
  const isWhole = [sent.ordernum, sent.orderprice, sent.orderuint].every((word) => toText(word));
  return {
    uid: toInt(sent.uid),
    /** Empty if the rating is anonymous. */
    name: toText(sent.name),
    icon: toText(sent.icon),
    star: toDouble(sent.star),
    /** The three scores of the rating. If they are missing, the overall score stands for each. */
    stars: stars.length === 3 ? stars.map((one) => toInt(one)) : [star, star, star],
    text: toText(sent.desc),
    tags: toList(sent.tags).map((tag) => toText(tag)),
    at: toInt(sent.dateline),
    lollipops: isWhole ? Math.trunc(toInt(sent.money) / 100) : undefined,
  };
};

/** Loads the ratings of one order option. */
export async function loadRatings(id: Serial, signal: AbortSignal) {
  // An empty `id` is sent as "0", as in `loadSkill`.
  const { tagNum, tagData, tagHead } = toObject(await ask("order/getSkillVote", { query: { v: 1, id: id || "0" }, signal }));
  const ratings = toItems(tagData, readRating);
  // Row ids count down to 1 from the length of the list, so three rows get 3, 2, 1. If a new
  // rating is added in front, it gets 4 and the older rows keep their keys in the list. `count` is
  // the service's own number and need not equal the number of rows.
  return {
    count: toInt(tagNum),
    rows: ratings.map((rating, at) => ({ ...rating, id: ratings.length - at })), // the newest comes first
    tags: toItems(tagHead, ({ tag, num }) => ({ tag: toText(tag), count: toInt(num) })),
  };
}

/**
 * The skill page passes the skill's `pid` as `cid` here.
 */
export async function loadScoreStatistics(uid: number, cid: number, signal: AbortSignal) {
  const sent = toObject(await ask("profile/skillScoreTip", { form: { uid, cid }, signal }));
  // Both lists are read by position: `spread` runs from five stars down to one, and `scores`
  // follows the order of `scoreNames`, each pair holding the companion's own score and the usual
  // one.
  return {
    guests: toInt(sent.orderusernum),
    /** How many gave five stars, four, and so on. */
    spread: [sent.star5, sent.star4, sent.star3, sent.star2, sent.star1].map((count) => toInt(count)),
    scores: [
      [sent.score1, sent.scorev1],
      [sent.score2, sent.scorev2],
      [sent.score3, sent.scorev3],
    ].map(([own, usual]) => ({ own: toDouble(own), usual: toDouble(usual) })),
  };
}

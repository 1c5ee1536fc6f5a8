/*
 * Loads six rankings and turns their loosely typed replies into rows for the screens. Love, lucky
 * and sweet list events and go through loadEvents to "room/topvip"; nobles, popular people and
 * couples go through loadPeople to "rank/defend". Each loader hands over a reader that converts
 * the fields of one entry, while the shared function makes the request and adds the paging and
 * hiding flags. The row types at the end are inferred from the loaders, so a changed reader
 * changes what the row components are checked against.
 */
import {
  type CoupleEntry,
  type LoveEntry,
  type LuckEntry,
  luckyPrizeSources,
  type NobleEntry,
  type PopularEntry,
  popularityTypes,
  type SweetEntry,
} from "../../../wire/ranks";
import type { UnknownFields } from "../../../wire/replies";
import type { RequestFields } from "../../../wire/requestSchema";
import { oneOf, toBool, toInt, toItems, toText } from "../../base/read";
import { askReply } from "../../base/requests/ask";

/**
 * loadEvents and loadPeople return this shape without naming it, which lets RowOf infer the exact
 * row of each loader.
 */
export interface RankingPage<Row> {
  rows: Row[];
  /** Whether there may be a next page. */
  more: boolean;
  /** Whether the user is left out of this ranking. */
  hides: boolean;
}

/**
 * Only what the three event rankings have in common. The uid is not part of it: lucky and sweet
 * read it themselves, and a LoveRow has none.
 */
type Giver = Pick<LoveEntry, "uicon" | "uname" | "uvip" | "utitle">;
const readGiver = ({ uicon, uname, uvip, utitle }: UnknownFields<Giver>) => ({
  icon: toText(uicon),
  name: toText(uname),
  vip: toInt(uvip),
  title: toInt(utitle),
});

/** Loads a ranking of events. The same event may be there twice, so the rows are identified by their index. */
async function loadEvents<Row>(
  tp: RequestFields["room/topvip"]["tp"],
  signal: AbortSignal,
  read: (entry: Record<string, unknown>) => Row,
) {
  // The lucky ranking is asked for in version 2, the other two in version 1.
  const query: RequestFields["room/topvip"] = { tp, version: tp === "lucky" ? 2 : 1 };
  const { data, hideRank } = await askReply("room/topvip", { query, signal, optimize: true });
  // The key is added after the spread, so it wins over a key from the reader. Indexes stay unique
  // because this ranking has a single page.
  const rows = toItems(data as unknown, read).map((row, key) => ({ ...row, key }));
  return { rows, more: false, hides: toBool(hideRank) };
}

/**
 * The page number is ignored, as in the other two event loaders, since loadEvents reports that no
 * more pages follow.
 */
export const loadLove = (_: number, signal: AbortSignal) =>
  loadEvents("all", signal, (entry: UnknownFields<LoveEntry>) => ({
    ...readGiver(entry),
    to: { icon: toText(entry.toicon), name: toText(entry.toname), vip: toInt(entry.tovip) },
    gift: toInt(entry.gifid),
    cents: toInt(entry.money),
    room: { rid: toInt(entry.rid), name: toText(entry.rname) },
    time: toInt(entry.dateline),
  }));

/**
 * "copper" is given as the fallback for `from` because LuckyItem uses it to look up a box.
 * loadPopular gives none, as an undefined fame merely has no label.
 */
export const loadLucky = (_: number, signal: AbortSignal) =>
  loadEvents("lucky", signal, (entry: UnknownFields<LuckEntry>) => ({
    ...readGiver(entry),
    uid: toInt(entry.uid),
    from: oneOf(luckyPrizeSources, entry.type, "copper"),
    opened: toInt(entry.open_num),
    prize: { name: toText(entry.cname), number: toInt(entry.cnum), image: toText(entry.cimage) },
    room: { rid: toInt(entry.rid), name: toText(entry.rname) },
    time: toInt(entry.dateline),
  }));

/**
 * The giver's uid, icon, name and frame are named like those in `to`, so SweetItem can treat both
 * sides alike.
 */
export const loadSweet = (_: number, signal: AbortSignal) =>
  loadEvents("sweet", signal, (entry: UnknownFields<SweetEntry>) => ({
    ...readGiver(entry),
    uid: toInt(entry.uid),
    frame: toText(entry.uheader),
    to: {
      uid: toInt(entry.toid),
      icon: toText(entry.toicon),
      name: toText(entry.toname),
      vip: toInt(entry.tovip),
      frame: toText(entry.toheader),
    },
    cents: toInt(entry.money),
  }));

type Someone = Pick<NobleEntry, "uid" | "icon" | "name" | "sign" | "online_status" | "online_dateline_diff" | "city">;
/**
 * The uid doubles as the key, because an index would begin at 0 again on each page. A status of 0
 * or below counts as online: 0 is online, 1 is not.
 */
const readPerson = (who: UnknownFields<Someone>) => ({
  key: toInt(who.uid),
  uid: toInt(who.uid),
  icon: toText(who.icon),
  name: toText(who.name),
  sign: toText(who.sign),
  isOnline: toInt(who.online_status) <= 0,
  lastSeen: toText(who.online_dateline_diff),
  city: toText(who.city),
});

async function loadPeople<Row>(
  tp: RequestFields["rank/defend"]["tp"],
  page: number,
  signal: AbortSignal,
  read: (entry: Record<string, unknown>) => Row,
) {
  const { data, hideRank } = await askReply("rank/defend", { form: { page, tp, version: 1 }, signal, optimize: true });
  // Only the "title" ranking ends after one page. For the others `more` is true whatever the
  // number of rows, even for none.
  return { rows: toItems(data as unknown, read), more: tp !== "title", hides: toBool(hideRank) };
}

export const loadNobles = (page: number, signal: AbortSignal) =>
  loadPeople("title", page, signal, (who: UnknownFields<NobleEntry>) => ({ ...readPerson(who), title: toInt(who.title) }));

export const loadPopular = (page: number, signal: AbortSignal) =>
  loadPeople("hot", page, signal, (who: UnknownFields<PopularEntry>) => ({
    ...readPerson(who),
    fame: oneOf(popularityTypes, who.popular_type),
    level: toInt(who.level),
    score: toText(who.score, "0"),
  }));

/**
 * The `defend` user goes left with the "to" fields, the `uid` user right with the "u" fields.
 * Users 5 and 8 in position 1 get the key "5 8 1", and in position 2 "5 8 2".
 */
export const loadCouples = (page: number, signal: AbortSignal) =>
  loadPeople("defend", page, signal, (pair: UnknownFields<CoupleEntry>) => ({
    key: `${toInt(pair.defend)} ${toInt(pair.uid)} ${toInt(pair.position)}`, // two people may form two kinds of pair
    left: { uid: toInt(pair.defend), icon: toText(pair.toicon), name: toText(pair.toname) },
    right: { uid: toInt(pair.uid), icon: toText(pair.uicon), name: toText(pair.uname) },
    rank: toInt(pair.rank),
    isCouple: toInt(pair.position) === 1,
    until: toInt(pair.dateline_expire),
  }));

/**
 * Arguments typed as `never` let a loader with any parameters fit the constraint.
 */
type RowOf<Load extends (...args: never) => Promise<{ rows: unknown[] }>> = Awaited<ReturnType<Load>>["rows"][number];
export type LoveRow = RowOf<typeof loadLove>;
export type LuckyRow = RowOf<typeof loadLucky>;
export type SweetRow = RowOf<typeof loadSweet>;
export type RankedPerson = ReturnType<typeof readPerson>;
export type NobleRow = RowOf<typeof loadNobles>;
export type PopularRow = RowOf<typeof loadPopular>;
export type CoupleRow = RowOf<typeof loadCouples>;

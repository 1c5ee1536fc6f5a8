/*
 * Loads the lists of the room's admin screen and turns the replies into rows with fields of known
 * types. Each loader sends the room id along with the caller's signal, and reads entries field by
 * field, so that views do not handle raw replies. The rankings share one address and go through
 * `loadRanking`, which also reports whether the user hides. The exported row types are mostly
 * derived from the loaders, so a field added to a reader appears in its type as well.
 */
import type { UnknownFields, UntrustedFields } from "../../../../wire/replies";
import { memberRoles, type RoomRanking, type VisitorEntry as SentMember } from "../../../../wire/roomManage";
import { oneOf, toInt, toItems, toList, toObject, toText } from "../../../base/read";
import { ask, askReply } from "../../../base/requests/ask";
import { readAge } from "./readAge";

interface Asked {
  rid: number;
  signal: AbortSignal;
}

/**
 * The age needs more than one field of the entry, so `readAge` gets all of it.
 */
const readPerson = (who: UnknownFields<SentMember & { year: number }>) => ({
  uid: toInt(who.uid),
  name: toText(who.name),
  icon: toText(who.icon),
  age: readAge(who),
  sex: toInt(who.sex),
  title: toInt(who.title),
  vip: toInt(who.vip),
});
export type ListedVisitor = ReturnType<typeof readPerson>;

/**
 * Visitors and managers are both read with this, so their rows have the same type. The role may be
 * undefined, for a person without one.
 */
const readMember = (who: UntrustedFields<SentMember>) => ({
  ...readPerson(who),
  role: oneOf(memberRoles, who.role),
  isSeated: toInt(who.mic) > 0,
});
export type RoomVisitor = ReturnType<typeof readMember>;

export const loadOnlineVisitors = async ({ rid, signal }: Asked) =>
  toItems(await ask("room/online", { form: { rid }, signal, optimize: true }), readMember);

export const loadManagers = async ({ rid, signal }: Asked) =>
  toItems(await ask("room/admins", { form: { rid }, signal, optimize: true }), readMember);

/**
 * These rows have a uid and no `to`, so RoomAdminModel uses the uid as their key.
 */
export const loadRoomBans = async ({ rid, signal }: Asked) =>
  toItems(await ask("room/forbiddenLog/", { form: { rid }, signal, optimize: true }), (who) => ({
    uid: toInt(who.uid),
    name: toText(who.name),
    icon: toText(who.icon),
    since: toInt(who.dateline),
    seconds: toInt(who.duration),
  }));
export type RoomBan = Awaited<ReturnType<typeof loadRoomBans>>[number];

/** Loads the log of what managers did. Each entry consists of pieces of text, in their order. */
export const loadManagerLog = async ({ rid, signal }: Asked) =>
  toItems(await ask("room/adminrecords/", { form: { rid }, signal, optimize: true, inOrder: true }), ({ strs, dateline }) => ({
    pieces: Object.values(toObject(strs as unknown)).map((piece) => {
      // `Object.values` lists integer keys by size, hence `inOrder` in the request above. A piece
      // {"k":4,"v":2} becomes the text "4" that does not stand; one without `v` does not stand
      // either.
      const { k, v } = toObject(piece);
      return { text: toText(k), stands: toInt(v) === 1 };
    }),
    time: toText(dateline),
  }));
export type ManagerLogEntry = Awaited<ReturnType<typeof loadManagerLog>>[number];

/**
 * The names lie in nested objects, while the sum is kept as whole cents until a row is drawn.
 */
export const loadGiftLog = async ({ rid, signal }: Asked) =>
  toItems(await ask("room/packageLog", { form: { rid }, signal, optimize: true }), (tip) => ({
    from: toText(toObject(tip.from).name),
    to: toText(toObject(tip.to).name),
    cents: toInt(tip.money),
    time: toText(tip.dateline),
  }));
export type GiftLogEntry = Awaited<ReturnType<typeof loadGiftLog>>[number];

/** Loads a ranking, from the first place, and whether the user hides in this room's rankings. */
async function loadRanking<Row>({ rid, signal }: Asked, tp: RoomRanking, read: (row: Record<string, unknown>) => Row) {
  // `tp` alone tells the rankings apart, so the shape of the rows depends on it, and `read` must
  // fit.
  const { data, hideRank } = await askReply("room/top", { form: { rid, tp }, signal, optimize: true });
  // Without a boolean in the reply, `hides` is undefined, and RoomAdminModel then leaves what it
  // knows about hiding unchanged.
  return { rows: toItems(data as unknown, read), hides: typeof hideRank === "boolean" ? (hideRank as boolean) : undefined };
}

/**
 * Returns a loader instead of loading, so that both weeks fit the table of loaders in
 * RoomAdminModel.
 */
export const createWeekRankingLoader = (tp: "week" | "charm_week") => (asked: Asked) =>
  loadRanking(asked, tp, (who) => ({ ...readPerson(who), cents: toInt(who.money) }));
export type RankedVisitor = ListedVisitor & { cents: number };

/**
 * The giver's fields are lifted to the top of the row and the other person goes under `to`.
 * RoomAdminModel looks for `to` and then uses the place as key, because one user may be in several
 * pairs.
 */
export const loadGiftPairs = (asked: Asked) =>
  loadRanking(asked, "sweet", (pair) => ({
    uid: toInt(pair.uid),
    icon: toText(pair.uicon),
    name: toText(pair.uname),
    title: toInt(pair.utitle),
    vip: toInt(pair.uvip),
    to: { uid: toInt(pair.toid), icon: toText(pair.toicon), name: toText(pair.toname), vip: toInt(pair.tovip) },
    cents: toInt(pair.money),
  }));
export type GiftPair = Awaited<ReturnType<typeof loadGiftPairs>>["rows"][number];

/**
 * Guards are read without a uid, so their key is the place too.
 */
export const loadRoomGuards = (asked: Asked) =>
  loadRanking(asked, "defend", (guard) => ({
    icon: toText(guard.icon),
    name: toText(guard.name),
    level: toInt(guard.defend),
    left: toText(guard.expire),
    marks: toList(guard.has).map((mark) => toInt(mark)),
  }));
export type RoomGuard = Awaited<ReturnType<typeof loadRoomGuards>>["rows"][number];

export const loadRoomNobles = (asked: Asked) => loadRanking(asked, "vip", readPerson);

export async function loadRoomIncome({ rid, signal }: Asked) {
  // The outer `money` is the total. The one inside the callback hides it and is the sum of a
  // single day.
  const { data, money } = await askReply("room/cash/", { form: { rid }, signal });
  return { total: toInt(money), days: toItems(data, ({ date, money }) => ({ date: toText(date), cents: toInt(money) })) };
}
export type RoomIncome = Awaited<ReturnType<typeof loadRoomIncome>>;

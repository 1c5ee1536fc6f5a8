import { maxSearchMs, searchIntervalMs } from "../../../wire/premade";
import type { Pushes, PushName } from "../../../wire/pushes";
import { appSockets } from "../../server/clientSockets";
import { isContractOnly } from "../../server/plain";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts } from "../../world/accounts";
import { now, setWorldTimeout } from "../../world/clock";
import { tryTransaction } from "../../world/kept";
import { isBanned } from "../room/bans";
import { changeRoom } from "../room/changeRoom";
import { findFreeSeat, type MatchPreferences, type Room, seatOf } from "../room/Room";
import { rooms } from "../room/rooms";
import { joinMic } from "../room/seats";
import { hasJustLeft, suggestedRooms } from "../room/suggestedRooms";
import { roomEntryHooks } from "../room/visits";
import { freePlacesIn } from "./recruiting";
import { teamGames } from "./teams";

/** A user's search for players, from his first request until he enters their room. */
interface Search {
  who: Account;
  /** The type of the game's rooms. */
  type: string;
  wish: MatchPreferences;
  since: number;
  /** When the user's client last sent the request. The page that receives the result opens a moment later. */
  asked: number;
  /** When his client was last connected. */
  seen: number;
  /** How many found players his client has been told of. */
  count: number;
  /** The room that was found, where a place is reserved for him. */
  room?: Room | undefined;
  /**
   * Since when his client is told of the room. This is repeated until he enters, because a slow phone may open the page that
   * receives it late.
   */
  told?: number | undefined;
}

const searches = new Map<number, Search>();
let isBeating = false;

const minute = 60_000;
/** How long a search accepts only rooms and users that look for players, in ms. Later any room with a free seat will do. */
const choosy = 5000;

export const matchmaking = {
  of: (uid: number) => searches.get(uid),
  stop: (uid: number) => searches.delete(uid),
  start(who: Account, type: string, wish: MatchPreferences) {
    const time = now();
    searches.set(who.uid, { who, type, wish, since: time, asked: time, seen: time, count: 0 });
    if (!isBeating) setWorldTimeout(1000, beat);
    isBeating = true;
    if (isContractOnly) lookForAll();
  },
  /** Called when the client sends the request again, perhaps because it missed the result. */
  ask(search: Search) {
    search.asked = now();
    search.told = undefined;
    if (isContractOnly) setWorldTimeout(0, lookForAll); // runs after the request, as a refusal would undo the pushes
  },
  /** Free places that are not reserved. */
  freeIn: (room: Room) => freePlacesIn(room) - comingTo(room).length,
  isOpenTo: (room: Room, who: Account) => takes(room, { who, type: room.config.type }),
};

const isConnected = ({ who }: Search) => appSockets.of(who.uid).length > 0;
/** Whether the client still repeats its request, which it does until the user stops. With `isContractOnly` it sends only one. */
const asksWithin = (ms: number, { asked }: Search) => isContractOnly || now() - asked < ms;
const isThere = (search: Search) => isConnected(search) && asksWithin(2.5 * searchIntervalMs, search);

const comingTo = (room: Room) => [...searches.values()].filter((search) => search.room === room);

function beat() {
  isBeating = searches.size > 0;
  if (isBeating) setWorldTimeout(1000, beat);
  lookForAll();
}

function lookForAll() {
  for (const search of searches.values()) tryTransaction(() => look(search));
}

/** Sends the user's client the progress of his search: one more found player each second, then the room's id. */
function look(search: Search) {
  const { who, told } = search;
  const push = <Name extends PushName>(name: Name, data: Pushes[Name]) => appSockets.push(who.uid, name, data);
  if (isConnected(search)) search.seen = now();
  const isGone = now() - search.seen > minute || (told && now() - told > minute);
  if (isGone) return void searches.delete(who.uid);
  if (!isConnected(search) || (isContractOnly ? told : now() - search.asked < 1000)) return;
  if (!told && !(search.room && takes(search.room, search))) search.room = isThere(search) ? findRoom(search) : undefined;
  const { room, count } = search;
  const others = room ? room.visitors.size + comingTo(room).length - 1 : 0;
  if (room && !told && !isContractOnly && count < Math.min(3, others)) {
    push("match.user.count", { count: ++search.count });
  } else if (room) {
    push("match.succ", { rid: `${room.config.rid}` });
    search.told ??= now();
  } else if (now() - search.since > maxSearchMs || !asksWithin(minute, search)) {
    push("match.fail", {});
    searches.delete(who.uid);
  }
}

function takes(room: Room, { who: { uid }, type }: Pick<Search, "who" | "type">): boolean {
  const { config, visitors, owner, closed, password, game } = room;
  const coming = comingTo(room).filter(({ who }) => who.uid !== uid).length;
  const isOpen = !closed && !password && !game && config.mode !== "lock" && visitors.size + coming > 0;
  const isWelcome = !visitors.has(uid) && !isBanned(config.rid, uid) && !accountRelations.isEitherBlocked(uid, owner.uid);
  return config.type === type && isOpen && isWelcome && freePlacesIn(room) > coming;
}

function findRoom(search: Search): Room | undefined {
  const { who, type, wish, since } = search;
  const open = suggestedRooms(who.uid, [...rooms.all.values()]).filter((room) => takes(room, search));
  const calling = closest(wish, open, ({ call }) => call?.wish);
  if (calling) return calling;
  const others = [...searches.values()].filter(
    (other) =>
      other !== search && other.type === type && !other.room && !accountRelations.isEitherBlocked(who.uid, other.who.uid),
  );
  const partner = closest(wish, others, (other) => (isThere(other) ? other.wish : undefined));
  if (partner) {
    partner.room = roomFor(type, [partner.who, who]);
    return partner.room;
  }
  return now() - since > choosy ? open.find(({ call }) => !call) : undefined;
}

const shared = (some: string[], others: string[]) => some.filter((id) => others.includes(id)).length;

/** The item whose preferences are closest. Players from different areas cannot play together. */
function closest<Item>(
  wish: MatchPreferences,
  items: Item[],
  wishOf: (item: Item) => MatchPreferences | undefined,
): Item | undefined {
  const fitting = items.flatMap((item) => {
    const other = wishOf(item);
    const meets = other && (!wish.areas.length || !other.areas.length || shared(wish.areas, other.areas));
    return meets ? { item, worth: shared(wish.preferences, other.preferences) } : [];
  });
  return fitting.sort((one, other) => other.worth - one.worth)[0]?.item;
}

const house = accounts.create({ uid: 100000100, name: "开黑小队", icon: "pet/1f3ae.webp", birthday: "", sign: "官方账号" });

/**
 * Prepares a room of the service for players who were matched, without any trace of earlier ones. Each of them may call for
 * more players.
 */
function roomFor(type: string, team: Account[]): Room {
  const isFree = (room: Room) => room.owner.uid === house.uid && !room.closed && !room.visitors.size && !comingTo(room).length;
  const isNew = (room: Room) => !team.some(({ uid }) => hasJustLeft(uid, room));
  const known = [...rooms.all.values()].find((room) => isFree(room) && isNew(room));
  const facts = { type, name: `${teamGames.get(type)?.name}小队`, background: type === "king" ? "king" : "pk", seats: 6 };
  if (known) rooms.renew(known, facts);
  const room = known ?? rooms.create(house, facts);
  changeRoom(room, () => void (room.managers = new Map(team.map(({ uid }) => [uid, "admin"]))));
  return room;
}

/** Seats players who were matched to this room, unless it has already given them a seat. */
roomEntryHooks.push((room, who) => {
  if (searches.get(who.uid)?.room !== room) return;
  searches.delete(who.uid);
  if (!seatOf(room, who.uid) && findFreeSeat(room) && room.config.mode !== "lock" && !room.play) joinMic(room, who, -1);
});

accounts.onLoginEnded(({ uid }) => searches.delete(uid));

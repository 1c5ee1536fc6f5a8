import { type Account, accounts } from "../../world/accounts";
import { seededRandom } from "../../world/seededRandom";
import type { ActiveGame } from "./activeGames";
import { awaitsHost, findBotVisitor, hasRealPeople, noteRealUser } from "./company";
import type { PhasedGame, PhasedGameState } from "./PhasedGame";
import { freeSeats, isUnlistedRoom, type Room, seatedCount, seatOf } from "./Room";
import { greetAsBot, vacateBotSeatFor } from "./roomsLife";
import { joinMic } from "./seats";
import { enterRoom, leaveRoom } from "./visits";

/** The part of a game that simulated players see: its phases, and who plays. */
export type BotGameView = ActiveGame & Pick<PhasedGame<PhasedGameState>, "isRunning" | "state">;

/** How many simulated players wait for a real one in rooms with a simulated host. */
export const maxWaitingBots = 4;

/** State of a room that waits for a game. All times in seconds. */
interface Wait {
  /** When the next simulated player may join a real user, who may also wait for his friends. */
  next: number;
  seated: number;
  /** Users who have had a seat. Simulated ones among them do not sit down again. */
  sat: Set<number>;
  /** Since when each visitor has been without a seat, by uid. */
  since: Map<number, number>;
}

const luck = seededRandom("gather");
const waits = new WeakMap<Room, Wait>();
/** How long a seat is kept free for a real visitor, in seconds. After that he only watches. */
const patience = 60;

function note(room: Room, time: number): Wait {
  const known = waits.get(room) ?? { next: time + luck.int(10, 20), seated: 0, sat: new Set(), since: new Map() };
  const here = [...room.visitors.keys()];
  const sits = (uid: number) => seatOf(room, uid) !== undefined;
  const wait: Wait = {
    next: seatedCount(room) < known.seated ? time + luck.int(60, 120) : known.next, // waits, as a freed seat may be for a friend
    seated: seatedCount(room),
    sat: new Set(here.filter((uid) => sits(uid) || known.sat.has(uid))),
    since: new Map(here.flatMap((uid) => (sits(uid) ? [] : [[uid, known.since.get(uid) ?? time]]))),
  };
  waits.set(room, wait);
  return wait;
}

/** Seats simulated players one after the other, and leaves seats free for real users. */
export function gatherPlayers(room: Room, play: BotGameView, { crowd, time }: { crowd: number; time: number }) {
  const { owner, visitors } = room;
  const isVisited = hasRealPeople(room);
  if (isVisited) noteRealUser(room);
  else if (!owner.simulated && !awaitsHost(room)) for (const uid of [...visitors.keys()].slice(0, 1)) leaveRoom(uid);
  if (!owner.simulated && (!isVisited || room.password || isUnlistedRoom(room))) return;
  const stands = (who: Account) => !seatOf(room, who.uid);
  const missing = play.state.players.flatMap((uid) => accounts.get(uid) ?? []).filter((who) => who.simulated && stands(who));
  if (play.isRunning) {
    for (const who of missing) sitDown(room, who); // a restart of the service removed them
    return;
  }
  if (owner.simulated && stands(owner) && !room.list[0]?.uid) return sitDown(room, owner, 0);
  const wait = note(room, time);
  const standing = [...visitors.values()].map(({ who }) => who).filter(stands);
  const guests = standing.filter(({ simulated, uid }) => !simulated && time - (wait.since.get(uid) ?? 0) < patience);
  const free = freeSeats(room).length;
  if (guests[0] && free < guests.length) return vacateBotSeatFor(room, guests[0]);
  const [idle] = standing.filter(({ simulated, uid }) => simulated && wait.sat.has(uid));
  if (idle && luck.next() < 1 / 30) leaveRoom(idle.uid);
  const wanted = isVisited ? crowd - guests.length : maxWaitingBots;
  if (seatedCount(room) >= wanted || free <= guests.length) return;
  const mayCome = owner.simulated || time >= wait.next;
  const ready = missing[0] ?? standing.find(({ simulated, uid }) => simulated && !wait.sat.has(uid));
  const who = ready ?? (mayCome ? findBotVisitor(room) : undefined);
  if (!who) return;
  sitDown(room, who);
  wait.next = time + luck.int(10, 20);
}

function sitDown(room: Room, who: Account, position = -1) {
  if (!room.visitors.has(who.uid)) {
    room.admitted.add(who.uid);
    enterRoom(room, who);
    if (!room.play?.isRunning) greetAsBot(room, who);
  }
  if (!seatOf(room, who.uid)) joinMic(room, who, position);
}

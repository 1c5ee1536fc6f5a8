import { type Account, accounts } from "../../world/accounts";
import { everyNow } from "../../world/habits";
import { Refusal } from "../../world/Refusal";
import { comer, hasRealPeople, isAwaited, noteCompany } from "./company";
import { noteRest } from "./nextGame";
import type { Play } from "./plays";
import { isHidden, openSeats, type Room, seated, seatOf } from "./Room";
import { rooms } from "./rooms";
import { greet, lobby } from "./roomsLife";
import { joinMic } from "./seats";
import type { GameState, Table } from "./Table";
import { enter, leave } from "./visits";

/** What simulated people of a game know of it: its phases, and who plays. */
type Played = Play & Pick<Table<GameState>, "isRunning" | "state">;
interface Habits {
  /** So many play when somebody real is there. */
  crowd: number;
  act(play: Played, who: Account): void;
}

const games = new Map<string, Habits>();

/**
 * How simulated people play a game. `act` is asked once a second for each of them on a seat, and calls what the requests
 * of real people call. With them a room is never too empty to play.
 */
export function players<Own extends Played>(game: string, crowd: number, act: (play: Own, who: Account) => void) {
  games.set(game, { crowd, act: act as Habits["act"] }); // a room whose game has this name plays it
}

type House = readonly [name: string, hostUid: number, hostName: string, hostSex: 1 | 2];

/** Opens rooms of the house in which a game waits for players. */
export function openHouses(game: string, description: string, houses: readonly House[]) {
  for (const [name, uid, hostName, sex] of houses) {
    const icon = `face/${sex === 1 ? "m" : "f"}${uid}.webp`;
    const host = accounts.create({ uid, name: hostName, icon, sex, simulated: true });
    rooms.create(host, { name, type: game, types: "joy", background: game, description });
  }
}

/** So many wait in the house's own rooms for somebody real. */
const waiting = 4;

/** All wait for somebody real. */
const isResting = (room: Room, play: Played) =>
  room.owner.simulated && !play.isRunning && seated(room) >= waiting && !hasRealPeople(room);

let time = 0;
everyNow(1000, () => {
  time++;
  for (const room of rooms.all.values()) {
    const habits = games.get(room.game);
    if (!habits || !room.play || room.closed) continue;
    const play = room.play as Played;
    if (isResting(room, play) && (time + room.config.rid) % 20) continue;
    attempt(() => gather(room, play, habits.crowd));
    lobby(room, !play.isRunning);
    attempt(() => noteRest(room, play.isRunning ? play.state.players : []));
    for (const { uid } of [...room.list]) {
      const who = room.visitors.get(uid)?.who;
      if (who?.simulated) attempt(() => habits.act(play, who));
    }
  }
});

/** What the rules refuse to real people they refuse here as well. */
function attempt(act: () => void) {
  try {
    act();
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
  }
}

/** One after the other sits down, and leaves room for everybody real. */
function gather(room: Room, play: Played, crowd: number) {
  const { owner, visitors } = room;
  const isVisited = hasRealPeople(room);
  if (isVisited) noteCompany(room);
  else if (!owner.simulated && !isAwaited(room)) for (const uid of [...visitors.keys()].slice(0, 1)) leave(uid);
  if (!owner.simulated && (!isVisited || room.password || isHidden(room))) return;
  const stands = (who: Account) => !seatOf(room, who.uid);
  const missing = play.state.players.flatMap((uid) => accounts.get(uid) ?? []).filter((who) => who.simulated && stands(who));
  if (play.isRunning) {
    for (const who of missing) sitDown(room, who); // a restart took them away
    return;
  }
  if (owner.simulated && stands(owner)) return sitDown(room, owner, 0);
  const standing = [...visitors.values()].map(({ who }) => who).filter(stands);
  const guests = standing.filter(({ simulated }) => !simulated).length;
  const wanted = isVisited ? crowd - guests : waiting;
  if (seated(room) >= wanted || openSeats(room).length <= guests) return;
  const who = missing[0] ?? standing.find(({ simulated }) => simulated) ?? comer(room);
  if (who) sitDown(room, who);
}

function sitDown(room: Room, who: Account, position = -1) {
  if (!room.visitors.has(who.uid)) {
    room.admitted.add(who.uid);
    enter(room, who);
    if (!(room.play as Played).isRunning) greet(room, who);
  }
  if (!seatOf(room, who.uid)) joinMic(room, who, position);
}

import type { PartyGame } from "../../../wire/roomKinds";
import { type Account, accounts } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { tryTransaction } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { hasRealPeople } from "./company";
import { type BotGameView, gatherPlayers, maxWaitingBots } from "./gatherPlayers";
import { updateNextGameConsent } from "./nextGame";
import { type Room, seatedCount } from "./Room";
import { rooms } from "./rooms";
import { talkInLobby } from "./roomsLife";

interface Habits {
  /** How many simulated people play while a real user is in the room. */
  crowd: number;
  act(play: BotGameView, who: Account): void;
}

const games = new Map<string, Habits>();

/** Registers how simulated people play a game. `act` is called each second for each of them on a seat. */
export function registerBotPlayers<Own extends BotGameView>(
  game: PartyGame,
  crowd: number,
  act: (play: Own, who: Account) => void,
) {
  games.set(game, { crowd, act: act as Habits["act"] }); // the cast is safe, as `act` is only called for rooms that play `game`
}

type House = readonly [name: string, hostUid: number, hostName: string, hostSex: 1 | 2];

/** Creates rooms with simulated hosts in which a game waits for players. */
export function createHouseRooms(game: PartyGame, description: string, houses: readonly House[]) {
  for (const [name, uid, hostName, sex] of houses) {
    const icon = `face/${sex === 1 ? "m" : "f"}${uid}.webp`;
    const host = accounts.create({ uid, name: hostName, icon, sex, simulated: true });
    rooms.create(host, { name, type: game, types: "joy", background: game, description });
  }
}

/** Whether the room needs little attention: enough simulated players wait, and no real user is in it. */
const isResting = (room: Room, play: BotGameView) =>
  room.owner.simulated && !play.isRunning && seatedCount(room) >= maxWaitingBots && !hasRealPeople(room);

let time = 0;
scheduleBots(1000, () => {
  time++;
  for (const room of rooms.all.values()) {
    const habits = games.get(room.game);
    if (!habits || !room.play || room.closed) continue;
    const play = room.play as BotGameView;
    if (isResting(room, play) && (time + room.config.rid) % 20) continue;
    tryTransaction(() => {
      attempt(() => gatherPlayers(room, play, { crowd: habits.crowd, time }));
      talkInLobby(room, play);
      attempt(() => updateNextGameConsent(room, play.isRunning ? play.state.players : []));
      for (const { uid } of [...room.list]) {
        const who = room.visitors.get(uid)?.who;
        if (who?.simulated) attempt(() => habits.act(play, who));
      }
    });
  }
});

/** Lets a simulated player act, or do nothing where the rules refuse it, as they would to real users. */
function attempt(act: () => void) {
  try {
    act();
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
  }
}

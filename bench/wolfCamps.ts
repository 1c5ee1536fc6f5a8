/*
 * Estimates how often the wolves win by letting simulated players finish many games inside this
 * process, without a browser. `play` runs fifty villages side by side in steps of one simulated
 * second, collects the winner of each finished game, and turns the collection into a percentage.
 */
import "../service/areas/games/wolf/wolfLife";
import { requireWolfGame } from "../service/areas/games/wolf/Wolf";
import { rooms } from "../service/areas/room/rooms";
import { joinMic } from "../service/areas/room/seats";
import { enterRoom } from "../service/areas/room/visits";
import { accounts } from "../service/world/accounts";
import { runBotsFor } from "../service/world/botSchedule";
import { shiftClock } from "../service/world/clock";
import type { Figure } from "./figure";

/** Nine simulated players, who start another game after each one. */
function village(mode: 1 | 2) {
  const people = Array.from({ length: 9 }, () => accounts.create({ name: "玩家", simulated: true }));
  const [host] = people as [(typeof people)[0]];
  const room = rooms.create(host, { type: "wolf" });
  for (const who of people) {
    enterRoom(room, who);
    joinMic(room, who, -1);
  }
  const wolf = requireWolfGame(room);
  wolf.chooseMode(mode);
  return { wolf, host };
}

/** The share of `games` that the wolves win, in percent. */
async function play(mode: 1 | 2, games: number) {
  const villages = Array.from({ length: 50 }, () => village(mode));
  // Keyed by `aid`, so a game that is still in its `end` phase at the next step is not counted
  // twice.
  const winners = new Map<number, string | undefined>();
  while (winners.size < games) {
    for (const { wolf, host } of villages) {
      if (wolf.state.phase === "wait") wolf.start(host);
      if (wolf.state.phase === "end") winners.set(wolf.state.aid, wolf.state.winner);
    }
    await runBotsFor(1000);
    shiftClock(1000);
    await new Promise((done) => setTimeout(done, 1));
  }
  for (const { host } of villages) rooms.all.delete(host.uid);
  // Divides by the number of games collected, not by `games`, because the last step can add
  // several at once: 260 wins in 520 games give 50.
  return ([...winners.values()].filter((winner) => winner === "wolves").length / winners.size) * 100;
}

/** Both sides should have a fair chance. */
export default async (): Promise<Figure[]> => [
  { name: "wolves win against a guard", value: await play(1, 500), unit: "%", min: 40, limit: 60 },
  { name: "wolves win against a hunter", value: await play(2, 500), unit: "%", min: 40, limit: 60 },
];

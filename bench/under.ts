/*
 * Measures the undercover game inside the service, without a browser: how long 500 whole games
 * take, and what one change of phase costs with 1,000 listeners in the room. Both use rooms from
 * `table`. The games run at 50 tables side by side, and the service's clock is moved forward
 * instead of waiting.
 */
import { performance } from "node:perf_hooks";
import { requireUnderGame } from "../service/areas/games/under/Under";
import "../service/areas/games/under/underLife";
import { submitRoomLine } from "../service/areas/room/chat";
import type { Room } from "../service/areas/room/Room";
import { rooms } from "../service/areas/room/rooms";
import { joinMic } from "../service/areas/room/seats";
import { enterRoom } from "../service/areas/room/visits";
import { accounts } from "../service/world/accounts";
import { runBotsFor } from "../service/world/botSchedule";
import { shiftClock } from "../service/world/clock";
import type { Figure } from "./figure";

const person = (facts: object = {}) => accounts.create({ name: "玩家", ...facts });

/** A room with five simulated players and a real one. */
function table(): Room {
  const owner = person({ simulated: true });
  const room = rooms.create(owner, { type: "under" });
  // The real player comes last, because `play` looks for him at index 5 of the room's list.
  for (const who of [owner, ...Array.from({ length: 4 }, () => person({ simulated: true })), person()]) {
    enterRoom(room, who);
    joinMic(room, who, -1);
  }
  return room;
}

/** The time for `count` games without any waiting, in seconds. */
async function play(count: number) {
  const begin = performance.now();
  const games = Array.from({ length: 50 }, () => requireUnderGame(table()));
  // A game can stay in its end phase for several rounds. The set keeps its `aid` once, so it is
  // not counted twice.
  const ended = new Set<number>();
  while (ended.size < count) {
    await runBotsFor(1000);
    for (const { state, room } of games) {
      if (state.phase === "end") ended.add(state.aid);
      const who = room.visitors.get(room.list[5]?.uid ?? 0)?.who;
      if (state.phase === "wait" && who) submitRoomLine(room, who, "再来"); // the next game starts only if the real player agrees
    }
    // Moves the service's clock on by four seconds per round, while the real pause below is about
    // a millisecond.
    shiftClock(4000);
    await new Promise((done) => setTimeout(done, 1));
  }
  return (performance.now() - begin) / 1000;
}

/** What it costs the service to send a phase to all `listeners`. */
function show(listeners: number) {
  const room = table();
  const game = requireUnderGame(room);
  game.start(room.owner);
  for (let count = 0; count < listeners; count++) enterRoom(room, person(), () => {});
  const begin = performance.now();
  for (let count = 0; count < 50; count++) game.startPhase("desc", 30, () => void (game.state.current = count % 6));
  // The mean of 50 phases: 250 ms in all would give 5 ms.
  return (performance.now() - begin) / 50;
}

/**
 * The games are awaited before `show` is called, so the two are not timed at once.
 */
export default async (): Promise<Figure[]> => [
  { name: "500 undercover games", value: await play(500), unit: "s", limit: 10 },
  { name: "a phase shown to 1,000 listeners", value: show(1000), unit: "ms", limit: 10 },
];

import { type Account, accounts, isReal } from "../../world/accounts";
import { now } from "../../world/clock";
import { seededRandom } from "../../world/seededRandom";
import { parseYesOrNo } from "./parseYesOrNo";
import { type Room, seatOf } from "./Room";
import { sayAsBot } from "./sayAsBot";
import { leavelMic } from "./seats";

/** Real players of the last game, whose consent the next one needs. Plain values, as it is stored with the room. */
export interface NextGameConsent {
  undecided: number[];
  /** The id of the newest chat message that was searched for consent. */
  heard: number;
  /** When the host last asked the undecided players. `questions`: how many times he has asked. */
  asked: number;
  questions: number;
}

const luck = seededRandom("next game");

const questions = ["还来吗？想玩的打个1，人齐就开", "下一局打1报名，累了就下麦歇会儿", "再来一局？来的打个1"];
const reminders = ["%1号还在吗？打个1我们就开", "就等%1号啦，玩的话打个1"];
const farewells = ["%1号先歇会儿，想玩随时上来", "那%1号先听着，想玩再上麦"];
/** Pause between two questions of the host, in milliseconds. */
const patience = 30_000;

const newest = ({ lines }: Room) => lines.at(-1)?.messageId ?? 0;

/** Updates which players must still agree to the next game. Called once a second with the running game's players. */
export function updateNextGameConsent(room: Room, players: readonly number[]) {
  const real = players.filter(isReal);
  if (real.length) room.rest = { undecided: real, heard: newest(room), asked: 0, questions: 0 };
  const { rest } = room;
  if (real.length || !rest?.undecided.length) return;
  // removes players who stood up: sitting down again counts as agreement
  rest.undecided = rest.undecided.filter((uid) => seatOf(room, uid));
  for (const { messageId, content, user } of room.lines) {
    const uid = Number(user?.id);
    if (messageId <= rest.heard || !rest.undecided.includes(uid)) continue;
    const answer = parseYesOrNo(content);
    if (!answer) continue;
    if (answer === "no") excuse(room, uid);
    rest.undecided = rest.undecided.filter((one) => one !== uid);
  }
  rest.heard = newest(room);
}

/** Lets a simulated host send a player off his seat, to make room for another one. */
function excuse(room: Room, uid: number) {
  const host = accounts.get(room.list[0]?.uid ?? 0);
  const seat = seatOf(room, uid);
  if (!host?.simulated || !seat) return;
  sayAsBot(room, host, luck.pickFrom(farewells).replace("%1", `${seat.position + 1}`));
  leavelMic(room, host, uid);
}

/** Whether all seated players want the next game. The host asks, and unseats silent ones if other real players wait. */
export function askForNextGame(room: Room, host: Account): boolean {
  const { rest } = room;
  if (!rest?.undecided.length) return true;
  if (now() - rest.asked < patience) return false;
  const [first = 0] = rest.undecided;
  const isAwaited = room.list.some(({ uid }) => isReal(uid) && !rest.undecided.includes(uid));
  if (rest.questions > 1 && !isAwaited) return false;
  rest.asked = now();
  rest.questions++;
  if (rest.questions === 1) sayAsBot(room, host, luck.pickFrom(questions));
  else if (rest.questions === 2)
    sayAsBot(room, host, luck.pickFrom(reminders).replace("%1", `${(seatOf(room, first)?.position ?? 0) + 1}`));
  else for (const uid of rest.undecided) excuse(room, uid);
  return false;
}

import { type Account, accounts } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { tryTransaction } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { isBossSeat, type Room, seatOf } from "../room/Room";
import { rooms } from "../room/rooms";
import { reactAsBot } from "../room/roomsLife";
import { dispatchIn, sendDispatch } from "./dispatch";
import { servicesFor, skillCategories } from "./services";

/** Names by which users ask for skills, with the skills' numbers. */
const names: [RegExp, number][] = [
  [/王者|农药|上分|排位/, 2],
  [/和平|吃鸡/, 6],
  [/狼人/, 5],
  [/画/, 4],
  [/睡/, 3],
  [/电台|情感/, 8],
  [/歌|唱/, 7],
  [/聊/, 1],
];
const skillIn = (text: string) => names.find(([name]) => name.test(text))?.[1];

/** The sex that a boss asks for ("女生，玩狼人杀"), or 0. Ignores what he says about himself or his partner. */
function sexIn(text: string): number {
  const wish = text
    .replace(/我(是一?个?)?[男女]|[男女]朋?友/g, "")
    .replace(/不要男/g, "女")
    .replace(/不要女的?/g, "男");
  const [man, woman] = [/男|哥哥/.test(wish), /女|姐姐|妹/.test(wish)];
  return man === woman ? 0 : man ? 1 : 2;
}

/** How long a host waits for a wish in text, in seconds after the boss sat down. */
const patience = 60;

/** The real user on each room's boss seat who is not served yet, with the seconds waited. */
const bosses = new WeakMap<Room, { uid: number; waited: number }>();
const luck = seededRandom("bosses");

function bossOf(room: Room): Account | undefined {
  const seat = room.list.at(-1);
  const isHosted = room.config.types === "order" && room.owner.simulated && seatOf(room, room.owner.uid)?.position === 0;
  const boss = isHosted && seat && isBossSeat(room, seat.position) ? accounts.get(seat.uid) : undefined;
  return boss?.simulated === false && !dispatchIn(room) ? boss : undefined;
}

/** Dispatches what the boss wrote in the chat. If he only speaks, all skills are offered after a while. */
function serve(room: Room, { uid }: Account) {
  const known = bosses.get(room);
  const boss = known?.uid === uid ? known : { uid, waited: 0 };
  bosses.set(room, boss);
  boss.waited += 2;
  const told = room.lines.flatMap(({ user, content }) => (Number(user?.id) === uid ? content : []));
  const wanted = told.flatMap((line) => skillIn(line) ?? []).at(-1);
  const sex = told.flatMap((line) => sexIn(line) || []).at(-1) ?? 0;
  if (!wanted && boss.waited < patience) return;
  const offered = wanted ? [wanted] : skillCategories.flatMap(({ data }) => data.map(({ cid }) => cid));
  const push = offered.flatMap((skill) => servicesFor(skill).flatMap(({ type, cid }) => (type === "online" ? cid : [])));
  sendDispatch(room, room.owner, { boss: uid, service: luck.pickFrom(push), push, sex, description: "老板在等，现在就能开始" });
  reactAsBot(room, "派单", room.owner);
}

scheduleBots(2000, () => {
  for (const room of rooms.all.values()) {
    const boss = bossOf(room);
    if (boss) tryTransaction(() => serve(room, boss));
    else bosses.delete(room);
  }
});

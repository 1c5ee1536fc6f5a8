/*
 * Keeps a set of simulated teams running so that there are rooms to join. `teams` holds each
 * running room with its end time: opening a team or entering an ended one adds it, and the slower
 * job removes it when its time is over and no real user needs it. Another job sends the same
 * players to rooms that call for some. A player is only picked while he is in no room, so all jobs
 * can share the one pool.
 */
import { type Account, accounts } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { now } from "../../world/clock";
import { tryTransaction } from "../../world/kept";
import { presence } from "../../world/presence";
import { seededRandom } from "../../world/seededRandom";
import { changeRoom } from "../room/changeRoom";
import { awaitsHost, hasRealPeople, hostReturnMs, msWithoutRealUsers } from "../room/company";
import { hasSpareSeat } from "../room/courtesy";
import { setClosed } from "../room/manage";
import { type Room, seatOf } from "../room/Room";
import { rooms } from "../room/rooms";
import { startRoomTalk } from "../room/roomsLife";
import { joinMic } from "../room/seats";
import type { RoomTopic } from "../room/topics";
import { enterRoom, leaveRoom, roomEntryHooks } from "../room/visits";
import { matchmaking } from "./matchmaking";
import { teamGames } from "./teams";

const wishes = new Map<string, { topic: RoomTopic; names: string[] }>(
  Object.entries({
    king: {
      topic: "king",
      names: [
        "五排上分 来个会玩的辅助",
        "新手局 不骂人 慢慢打",
        "巅峰赛 来个稳的打野",
        "双排 缺个会聊天的",
        "星耀晋级赛 冲",
        "只玩娱乐 输赢随缘",
      ],
    },
    chook: {
      topic: "chook",
      names: [
        "双人四排 稳健苟分局",
        "今晚不吃鸡，不睡觉",
        "刚枪小队 缺一个狙击手",
        "海岛图 带萌新",
        "四排 会报点的来",
        "跳伞看海 不打架",
      ],
    },
    wolf: { topic: "friend", names: ["九人标准局 差三个", "新手村 第一次玩也行", "今晚谁是狼"] },
  }),
);

const players = `
f 草莓大福|m 野王在路上|f 软糖三两颗|m 一枪一个小朋友|f 辅助小天使|m 河道蟹守护者|f 喵喵打野|m 平底锅战神|f 九儿|m 老狙老张
f 晴天娃娃|m 满血跑路|f 芋圆波波|m 峡谷气象员|f 悄悄上个分|m 伏地魔本魔|f 一颗小虎牙|m 大龙我来抢|f 阿狸的尾巴|m 空投快递员
f 甜酒酿|m 夜猫子小队长|f 星星掉进碗里|m 残血不回城|f 橙子味的风|m 狼队军师|f 平安喜乐|m 闪现撞墙|f 小鹿乱撞|m 守家待机中
f 云吞面加蛋|m 三级头在哪|f 月牙儿|m 团战指挥官|f 贪睡的猫|m 开局一把枪|f 念安|m 风里有信号|f 多肉葡萄|m 小乔的伞`
  .trim()
  .split(/[\n|]/)
  .map((line, index) => {
    // The id follows from the position, so the third player gets 118000013 + 2 * 6007 = 118012027.
    // Inserting a name in the middle would shift the ids of all later players.
    const uid = 118000013 + index * 6007;
    const sex = line[0] === "m" ? 1 : 2;
    return accounts.create({ uid, name: line.slice(2), icon: `face/${line[0]}${uid}.webp`, sex, simulated: true });
  });

const luck = seededRandom("teams");
const maxTeams = 8;
/** When each team ends. Late enough that a new user can choose a team, register, and still find it. */
const teams = new Map<Room, number>();
const assemble = (room: Room) => teams.set(room, now() + luck.int(8, 14) * 60_000);

const comeBy = (isWanted = (_: Account) => true): Account | undefined =>
  luck.pickFrom(players.filter((who) => !presence.roomOf(who.uid) && isWanted(who)));

/** Opens a team for the game that has the fewest, in the host's usual room under a new name. */
function open(): Room | undefined {
  const others = [...teams.keys()].map(({ config }) => config);
  const callsFor = (game: string) => others.filter(({ type }) => type === game).length;
  // The sort is stable, so on a tie the earlier game wins. Counts of 3, 3 and 1 lead to the third
  // game. With at most seven teams running, the chosen game has at most two, so even three names
  // leave one free.
  const [type = "", wish] = [...wishes].sort(([one], [other]) => callsFor(one) - callsFor(other))[0] ?? [];
  // A room keeps its game: a player whose room is for another one is passed over, while a player
  // without a room fits any.
  const host = comeBy(({ uid }) => (rooms.all.get(uid)?.config.type ?? type) === type);
  const name = luck.pickFrom(wish?.names.filter((one) => !others.some((other) => other.name === one)) ?? []);
  if (!host || !wish || !name) return;
  const known = rooms.all.get(host.uid);
  const room = known ?? rooms.create(host, { type, background: type === "chook" ? "pk" : type, seats: 6 });
  if (!known) startRoomTalk(room, wish.topic);
  changeRoom(room, () => void (room.config.name = name));
  room.closed = false;
  // Comes before the host enters, so that the entry hook finds the team and does not set an end
  // time itself.
  assemble(room);
  enterRoom(room, host);
  joinMic(room, host, 0);
  return room;
}

function join(room: Room, isWelcome = (_: Account) => true) {
  const who = comeBy();
  // Only one player is tried. If the room does not welcome him, nobody joins this time.
  if (!who || !isWelcome(who)) return;
  enterRoom(room, who);
  // An entry hook may already have seated him.
  if (!seatOf(room, who.uid)) joinMic(room, who, -1);
}

function openWithFriends() {
  const room = open();
  if (room) for (let friends = luck.int(0, 4); friends > 0; friends--) join(room);
}

/** A visitor who enters after the end opens the team again. */
roomEntryHooks.push((room) => {
  if (!teams.has(room) && players.includes(room.owner)) assemble(room);
});

scheduleBots(2000, () => {
  // A crowd of 0 stays 0, so games without matching never gain one.
  for (const game of teamGames.values()) game.crowd += game.crowd && luck.int(-9, 10);
  // The loop counts attempts, not successes, so it ends even if no team can be opened. From an
  // empty start it tries seven teams with friends, and the next line adds one whose host is alone.
  for (let count = teams.size; count < maxTeams - 1; count++) tryTransaction(openWithFriends);
  if (teams.size < maxTeams) tryTransaction(open);
});

/** Lets players come and go. At the end of a team all leave, unless a real user is with them. */
scheduleBots(6000, () => {
  // The end time alone is not enough: real users must also have been away for longer than
  // `hostReturnMs`.
  const isOver = ([room, until]: [Room, number]) => now() > until && msWithoutRealUsers(room) > hostReturnMs;
  for (const [room] of [...teams].filter(isOver)) {
    // Frees the team's slot before the room is closed, so the other job can open a replacement.
    teams.delete(room);
    tryTransaction(() => setClosed(room, room.owner, true));
  }
  const room = luck.pickFrom([...teams.keys()]);
  if (!room) return;
  // The host is left out, since he stays until his team ends.
  const guest = luck.pickFrom([...room.visitors.keys()].filter((uid) => uid !== room.owner.uid));
  tryTransaction(() => {
    // In about 60% of the runs a player joins, or nothing happens if no seat is spare. Otherwise a
    // guest leaves, but not while real people are there.
    if (luck.next() < 0.6) hasSpareSeat(room) && join(room);
    else if (guest && !hasRealPeople(room)) leaveRoom(guest);
  });
});

/** Lets simulated players join rooms that call for players. They stay while a real user is there, or may be back soon. */
scheduleBots(3000, () => {
  for (const room of rooms.all.values())
    if (room.call) tryTransaction(() => join(room, (who) => matchmaking.isOpenTo(room, who)));
  // Covers only rooms whose owner is not simulated; guests of simulated hosts are handled by the
  // job above.
  for (const { uid } of players) {
    const room = rooms.of(uid);
    if (room && !room.owner.simulated && !hasRealPeople(room) && !awaitsHost(room)) tryTransaction(() => leaveRoom(uid));
  }
});

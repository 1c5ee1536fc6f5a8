import { isFamily } from "../../../wire/houseAccounts";
import { registerCommand } from "../../server/control";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts, isReal, isSimulated } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { now } from "../../world/clock";
import { onWorldLoaded, persistentMap, tryTransaction } from "../../world/kept";
import { presence } from "../../world/presence";
import { seededRandom } from "../../world/seededRandom";
import { simulatedPeople } from "../../world/simulatedPeople";
import { extraOf } from "../chat/extraOf";
import { type Group, groups } from "../chat/groups";
import { messageLog } from "../chat/messageLog";
import { sendMessage } from "../chat/messages";
import { rooms } from "../room/rooms";
import { type Opening, startSmallTalk } from "../talk/smallTalk";
import { membershipStateOf, usersByMembershipState } from "./communities";
import { answerApplicant, applyToFamily, familyOf } from "./families";

declare module "../../server/control" {
  interface Commands {
    /** A user applies to a family. */
    apply(args: { uid: number; groupId: number }): void;
  }
}

const luck = seededRandom("families");
const second = 1000;
const minute = 60 * second;

/** The first families, with landscapes or towns as covers. */
const first = [
  ["落日飞车", "SUN", "落日飞车家族", "下班以后，总有人在这里等你上号。不拼战绩，只拼谁先笑场。", 18],
  ["凌晨四点钟", "NITE", "深夜收留所", "睡不着的人互相点一盏灯。", 23],
  ["", "WIND", "北风车队", "五个人，一条心，谁也别抢红。", 20],
] as const;

onWorldLoaded(() => {
  const guests = simulatedPeople.filter(({ uid }) => uid % 3 > 0);
  for (const [index, [founder, prefix, name, description, place]] of first.entries()) {
    const id = 900_901 + index;
    const host = [...rooms.all.values()].find(({ config }) => config.property === "fleet")?.owner;
    const owner = founder ? simulatedPeople.find((who) => who.name === founder) : host;
    if (!owner || groups.get(id) || familyOf(owner.uid)) continue;
    groups.put({ id, prefix, name, description, owner: owner.uid, icon: `place/${place}.webp`, allow_invite: true });
    const members = guests.filter((who, at) => at % 6 === index && who !== owner && !familyOf(who.uid));
    groups.join(id, ...members.map(({ uid }) => uid));
  }
});

const realIn = ({ id }: Group) => groups.members(id).filter((uid) => isReal(uid) && presence.isOnline(uid));

/** Says something in a group that the user `to` has not heard yet. */
function say(who: Account, { id }: Group, to: number, opening: Opening) {
  const words = groups.isMuted(id, who.uid) ? undefined : startSmallTalk(who, to, opening, { 私: undefined });
  if (words) sendMessage(who.uid, { group: id }, words.text);
}

/** When the next simulated user applies, or starts to talk. */
const due = { asking: new Map<number, number>(), talking: new Map<number, number>() };

function isDue(what: keyof typeof due, id: number, wait: () => number) {
  const at = due[what].get(id);
  if (at !== undefined && now() < at) return false;
  due[what].set(id, now() + wait());
  return at !== undefined;
}

/** Finds a simulated user who can apply. Friends of the owner come first. */
function findGuest({ id, owner }: Group): Account | undefined {
  const isFree = ({ uid }: Account) =>
    membershipStateOf(id, uid) === "none" && !accountRelations.isEitherBlocked(uid, owner) && !familyOf(uid);
  const free = simulatedPeople.filter(isFree);
  return free.find(({ uid }) => accountRelations.isFriend(uid, owner)) ?? luck.pickFrom(free);
}

/** Lets simulated users apply: every few seconds to a new family, later every few minutes. */
function askToJoin(family: Group) {
  const size = groups.size(family.id);
  const wait = () => (size < 6 ? luck.int(8, 16) * second : luck.int(4, 9) * minute);
  if (!family.allow_search || size > 40 || usersByMembershipState(family.id, "verify").length > 2) return;
  const guest = isDue("asking", family.id, wait) && findGuest(family);
  if (guest) applyToFamily(family, guest);
}

function answerGuests(family: Group) {
  for (const { uid, since } of usersByMembershipState(family.id, "verify")) {
    const founder = accounts.get(family.owner);
    if (!founder || now() - since < 5 * second || familyOf(uid)) continue;
    answerApplicant(family, founder, uid, true);
    say(founder, family, uid, "欢迎");
  }
}

const greeted = new Set<string>();

/** Lets new simulated members say hello, one after another. */
function greet(group: Group, to: number) {
  const isNew = (uid: number) => {
    const { from = 0 } = groups.member(group.id, uid) ?? {};
    return uid !== group.owner && now() - from < minute && now() - from > 3 * second && !greeted.has(`${group.id} ${uid}`);
  };
  const who = simulatedPeople.find(({ uid }) => isNew(uid));
  if (!who || luck.next() < 0.5) return;
  greeted.add(`${group.id} ${who.uid}`);
  say(who, group, to, "入群");
}

function talk(group: Group, to: number) {
  const members = simulatedPeople.filter(({ uid }) => groups.member(group.id, uid) && presence.isOnline(uid));
  if (members.length && isDue("talking", group.id, () => luck.int(3, 8) * minute)) say(luck.pickFrom(members), group, to, "群聊");
}

/** Runs a group's simulated people for a moment. */
function run(group: Group) {
  const [real] = realIn(group);
  const isLed = isSimulated(group.owner);
  if (isFamily(group.id) && isLed) answerGuests(group);
  if (real === undefined) return;
  if (isFamily(group.id) && !isLed) askToJoin(group);
  greet(group, real);
  talk(group, real);
}

scheduleBots(2 * second, () => {
  for (const group of groups.all()) tryTransaction(() => run(group));
});

/** Simulated friends who were invited, and when they apply. */
const invited = persistentMap<number, { family: number; at: number }>("invitedToFamilies");

messageLog.onSent(({ to, type, content }) => {
  const { type: kind, groupId } = extraOf(content);
  if (type === "private" && kind === "invite_fleet" && isSimulated(to))
    invited.set(to, { family: Number(groupId), at: now() + luck.int(4, 9) * second });
});

scheduleBots(second, () => {
  for (const [uid, { family, at }] of invited) {
    if (now() < at) continue;
    invited.delete(uid);
    const [group, who] = [groups.get(family), accounts.get(uid)];
    if (group && who && !["normal", "black"].includes(membershipStateOf(family, uid)) && !familyOf(uid))
      tryTransaction(() => applyToFamily(group, who));
  }
});

registerCommand("apply", ({ uid, groupId }) => {
  const [family, who] = [groups.get(groupId), accounts.get(uid)];
  if (family && who) applyToFamily(family, who);
});

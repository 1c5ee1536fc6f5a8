import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts, isHiddenFromStrangers, isSimulated } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { now } from "../../world/clock";
import { tryTransaction } from "../../world/kept";
import { presence } from "../../world/presence";
import { seededRandom } from "../../world/seededRandom";
import { simulatedPeople } from "../../world/simulatedPeople";
import { sendMessage } from "../chat/messages";
import { rooms } from "../room/rooms";
import { roomTalkSlots } from "../room/roomTalkSlots";
import { type Opening, startSmallTalk } from "../talk/smallTalk";
import { sendBotCard } from "./gesturesLife";

const luck = seededRandom("fans");
const minute = 60_000;

/** When each real user gets the next message from a friend and from a stranger. */
const due = { 朋友: new Map<number, number>(), 陌生人: new Map<number, number>() };

const friendOf = (uid: number) => {
  const friends = accountRelations.friends(uid).flatMap((friend) => accounts.get(friend) ?? []);
  return luck.pickFrom(friends.filter(({ simulated }) => simulated));
};

/** Picks a stranger, if possible from the user's room. */
function strangerOf(uid: number): Account | undefined {
  const isStrange = (who: Account) =>
    who.simulated && !accountRelations.isFollowing(who.uid, uid) && !accountRelations.isEitherBlocked(who.uid, uid);
  const here = [...(rooms.seenOf(uid)?.visitors.values() ?? [])].map(({ who }) => who).filter(isStrange);
  return luck.pickFrom(here.length ? here : simulatedPeople.filter(isStrange));
}

function write(who: Account | undefined, to: number, opening: Opening) {
  const words = who && startSmallTalk(who, to, opening, roomTalkSlots(who.uid, to));
  if (!words || (words.card && !sendBotCard(who.uid, to, words.card))) return;
  if (opening === "陌生人") accountRelations.follow(who.uid, to);
  sendMessage(who.uid, to, words.text);
}

/** Lets simulated people write to real users who are online, from time to time. */
scheduleBots(minute, () => {
  for (const me of accounts.all.values()) {
    const { uid, simulated } = me;
    if (simulated || !presence.isOnline(uid)) continue;
    for (const opening of ["朋友", "陌生人"] as const) {
      if (opening === "陌生人" && isHiddenFromStrangers(me)) continue;
      const at = due[opening].get(uid);
      if (at !== undefined && now() < at) continue;
      due[opening].set(uid, now() + luck.int(20, 40) * minute);
      // skips the first time, so that new users are left alone for some minutes
      if (at !== undefined) tryTransaction(() => write(opening === "朋友" ? friendOf(uid) : strangerOf(uid), uid, opening));
    }
  }
});

/** Simulated people follow back after a while, so that new users get the friends that are needed to open a room. */
scheduleBots(5000, () => {
  for (const { uid, simulated } of accounts.all.values()) {
    if (simulated) continue;
    for (const other of accountRelations.followed(uid)) {
      if (!isSimulated(other) || accountRelations.isFollowing(other, uid)) continue;
      const followed = now() - (accountRelations.followsSince(uid, other) ?? now());
      if (followed > seededRandom(`${uid} ${other}`).int(5, 60) * 1000) tryTransaction(() => accountRelations.follow(other, uid));
    }
  }
});

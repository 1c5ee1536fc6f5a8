import type { Profile } from "../../../wire/profile";
import { publicApi } from "../../server/api";
import { registerCommand } from "../../server/control";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts } from "../../world/accounts";
import { cityOf } from "../../world/cityOf";
import { drawnLifePhoto } from "../../world/drawnLifePhoto";
import { presence } from "../../world/presence";
import { seededRandom } from "../../world/seededRandom";
import { groups } from "../chat/groups";
import { familyOf } from "../communities/families";
import { skillSummariesOf } from "../companions/companionSkills";
import { certificateOf, reputationOf } from "../companions/companions";
import { interestsOf } from "../companions/interests";
import { averageScoresFor } from "../companions/ratingSums";
import { duelsOf } from "../duel/duelsOf";
import { giftWallOf, popularityScoreOf } from "../gift/received";
import { guardsOf } from "../guard/guards";
import { addGameResults, type CountedGame, shownGameRecordOf } from "../room/gameRecords";
import { presenceOf, uidUnlessBlocked } from "../room/presenceOf";
import { displayedOnlineCount, seatOf, visibleVisitors } from "../room/Room";
import { rooms } from "../room/rooms";
import { videosOf } from "../video/videos";
import { toVideoReply } from "../video/videosApi";
import { lifePhotos } from "./lifePhotos";

/** Job codes for simulated users. */
const jobs = [0, 10108, 10109, 10302, 10308, 10610, 10707, 10811, 10812, 11001, 11002, 11101];

/** The photos on a profile. Those of simulated users are drawn. */
const photosOf = (who: Account) =>
  who.simulated
    ? Array.from({ length: seededRandom(`photos ${who.uid}`).int(1, 5) }, (_, at) => drawnLifePhoto(who, at))
    : lifePhotos(who.uid).map(({ path }) => path);

function roomOf(uid: number): Pick<Profile, "room"> {
  const room = rooms.seenOf(uid);
  if (!room) return {};
  const { rid, name, icon, types, paier } = room.config;
  const prefix = presence.roomOf(uid)?.prefix ?? "";
  const boss_uid = paier ? (room.list.at(-1)?.uid ?? 0) : 0;
  return {
    room: {
      uid: rid,
      name,
      icon,
      prefix,
      tag: prefix,
      types,
      boss_uid,
      online_num: displayedOnlineCount(room),
      real: visibleVisitors(room).length,
    },
  };
}

/** The user's account in the room's game, if the viewer is in the room, too. */
function accountIn(rid: number, uid: number, me: Account | undefined): Pick<Profile, "game"> {
  const room = rooms.all.get(rid);
  const seat = me && room?.visitors.has(me.uid) ? seatOf(room, uid) : undefined;
  return seat?.gameId ? { game: { gameId: seat.gameId, gameZone: seat.gameZone } } : {};
}

function guardOf(who: Account): Pick<Profile, "defend" | "defendMax"> {
  const guards = guardsOf(who);
  const [first] = guards;
  const defendMax = first && { defend: first.level, icon: accounts.get(first.uid)?.icon ?? "", num: guards.length };
  return { defend: guards.length, ...(defendMax && { defendMax }) };
}

function fleetOf(uid: number, me: Account | undefined): Pick<Profile, "fleet"> {
  const family = familyOf(uid);
  if (!family) return {};
  const { id, icon, name } = family;
  return { fleet: { gid: id, in: Number(!!me && !!groups.member(id, me.uid)), icon, name, total: groups.size(id) } };
}

function checkedOf(who: Account) {
  const authenticationSign = certificateOf(who);
  return {
    authentication: Number(!!authenticationSign),
    authenticationSign,
    authenticationScore: popularityScoreOf(who.uid),
    credit_god_level: reputationOf(who).level,
  };
}

publicApi("profile/home", ({ me, platform, form }): Profile => {
  const { rid = 0 } = form;
  const who = accounts.find(form.uid);
  const { uid, name, icon, deleted, role, sign, title, vip, sex, birthday, resting, simulated } = who;
  const present = uidUnlessBlocked(me, uid);
  return {
    uid,
    name,
    icon,
    deleted,
    role,
    sign,
    title,
    sex,
    birthday,
    ...presenceOf(present),
    ...roomOf(present),
    ...accountIn(rid, present, me),
    ...guardOf(who),
    ...fleetOf(uid, me),
    ...checkedOf(who),
    ...duelsOf(who),
    job: simulated ? seededRandom(`job ${uid}`).pickFrom(jobs) : who.job,
    videos: videosOf(uid, me).map(toVideoReply),
    photos: photosOf(who),
    follow: Number(!!me && accountRelations.isFollowing(me.uid, uid)),
    mark_name: me ? accountRelations.markOf(me.uid, uid) : "",
    vipLevel: vip,
    city: cityOf(who).name,
    interest: interestsOf(who).map(({ name }) => ({ name })),
    gifts: giftWallOf(uid),
    service_pause: Number(resting),
    skill: skillSummariesOf(who, platform),
    game_history: shownGameRecordOf(who, rooms.all.get(rid)?.game ?? ""),
  };
});

publicApi("profile/creditTip", ({ form }) => {
  const { level, orders, rate, scores } = reputationOf(accounts.find(form.uid));
  const [score1 = 0, score2 = 0, score3 = 0] = scores;
  const [scorev1 = 0, scorev2 = 0, scorev3 = 0] = averageScoresFor();
  return { credit_level: level, ordernum: orders, orderper: rate, score1, score2, score3, scorev1, scorev2, scorev3 };
});

declare module "../../server/control" {
  interface Commands {
    /** Counts a finished game with these results for a user. */
    played(args: { uid: number; game: CountedGame; gain: Record<string, number> }): void;
  }
}

registerCommand("played", ({ uid, game, gain }) => addGameResults(uid, game, gain));

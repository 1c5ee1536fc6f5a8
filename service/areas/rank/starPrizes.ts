import { type Account, accounts } from "../../world/accounts";
import { setWorldTimeout } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { activateWearable, avatarFrameOf, bagOf, requireCommodity, setThingWorn } from "../bag/bags";
import { starAvatarFrames } from "../bag/commodities";
import { sendMessage, systemSenderUid } from "../chat/messages";
import { starGifts, starRanking, starWeek } from "../gift/stars";
import { grantRewards } from "../rewards/rewards";
import { rooms } from "../room/rooms";
import { refreshSeatLook } from "../room/seats";
import { rankedAccountFinder } from "./ranked";

/** The last week whose prizes were given. */
const honoured = persistentMap<"week", number>("starPrizes");
const minute = 60_000;

/** The first five of the week's four rankings, each with his best place. */
function winnersOf(week: number) {
  const find = rankedAccountFinder();
  const places = new Map<Account, number>();
  for (const gift of starGifts(week)) {
    for (const side of ["to", "from"] as const) {
      const stars = starRanking(week, gift, side).flatMap(({ uid }) => find(uid) ?? []);
      for (const [place, who] of stars.slice(0, 5).entries()) places.set(who, Math.min(place, places.get(who) ?? place));
    }
  }
  return places;
}

/** Gives an avatar frame for the place in the ranking, and puts it on unless the user has chosen another frame. */
function honour(who: Account, place: number) {
  const { uid, simulated } = who;
  const cid = starAvatarFrames[Math.min(place, starAvatarFrames.length - 1)] ?? 0;
  const isChosen = (cid: number) => requireCommodity(cid).type === "header" && !starAvatarFrames.includes(cid);
  const chosen = bagOf(uid).find(({ worn, cid }) => worn && isChosen(cid));
  grantRewards(uid, [[cid, 1]]);
  activateWearable(uid, cid, 1);
  if (chosen) setThingWorn(uid, chosen.id, true);
  if (!simulated) sendMessage(systemSenderUid, uid, "恭喜你登上周星榜！周星头像框已放入背包，有效期7天");
}

function look() {
  const week = starWeek() - 1;
  if (honoured.get("week") !== week) {
    honoured.set("week", week);
    for (const [who, place] of winnersOf(week)) honour(who, place);
  }
  // Also updates seats whose user's frame has expired.
  for (const room of rooms.all.values()) {
    for (const { uid, frame } of room.list) {
      const who = accounts.get(uid);
      if (who && frame !== avatarFrameOf(who)) refreshSeatLook(room, who);
    }
  }
}

const lookAgain = (): unknown =>
  setWorldTimeout(minute, () => {
    lookAgain();
    look();
  });
lookAgain();

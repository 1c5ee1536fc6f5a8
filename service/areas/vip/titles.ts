import { minTitleToHide } from "../../../wire/vip";
import { type Account, accounts } from "../../world/accounts";
import { setWorldTimeout, unixNow } from "../../world/clock";
import { onWorldLoaded, persistentMap } from "../../world/kept";
import { refreshShownProfile } from "../room/refreshShownProfile";
import { unhideInAllRooms } from "../room/stealth";
import { showInAllRankings } from "../room/unranked";

/** When each of a user's titles ends, in seconds. */
const ends = persistentMap<number, Map<number, number>>("titleEnds");
/** The title that an account had before the first one with a time limit. */
const own = persistentMap<number, number>("ownTitles");
/** Titles in the format of older versions, which allowed one at a time. */
const lent = persistentMap<number, { before: number; until: number }>("lentTitles");
const day = 86_400;

/** When each of the user's titles ends, in seconds. Includes titles that have already ended. */
export const titleEndTimes = (uid: number): ReadonlyMap<number, number> => ends.get(uid) ?? new Map();

export function grantTitle(me: Account, level: number, days: number) {
  if (!own.has(me.uid)) own.set(me.uid, me.title);
  const from = Math.max(ends.get(me.uid)?.get(level) ?? 0, unixNow());
  const until = from + days * day;
  ends.getOrCreateMap(me.uid).set(level, until);
  settle(me);
  wait(me.uid, until);
}

const wait = (uid: number, until: number) =>
  setWorldTimeout((until - unixNow()) * 1000, () => {
    const me = accounts.get(uid);
    if (me) settle(me);
  });

/** Sets the user's highest valid title, and ends hiding that this title does not allow. */
function settle(me: Account) {
  const held = [...titleEndTimes(me.uid)].flatMap(([level, until]) => (until > unixNow() ? level : []));
  const title = Math.max(own.get(me.uid) ?? 0, ...held);
  if (title === me.title) return;
  me.title = title;
  if (title < minTitleToHide.inRankings) showInAllRankings(me.uid);
  if (title < minTitleToHide.inRooms) unhideInAllRooms(me.uid);
  refreshShownProfile(me);
}

onWorldLoaded(() => {
  for (const [uid, { before, until }] of [...lent]) {
    own.set(uid, before);
    ends.getOrCreateMap(uid).set(accounts.get(uid)?.title ?? before, until);
    lent.delete(uid);
  }
  for (const [uid, terms] of ends) for (const until of terms.values()) wait(uid, until);
});

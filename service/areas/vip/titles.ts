import { mayHide } from "../../../wire/vip";
import { type Account, accounts } from "../../world/accounts";
import { after, seconds } from "../../world/clock";
import { kept, onceRead, whole } from "../../world/kept";
import { showAnew } from "../room/showAnew";
import { showInRooms } from "../room/stealth";
import { showEverywhere } from "../room/unranked";

/** When each of somebody's titles ends, in seconds. */
const ends = kept<number, Map<number, number>>("titleEnds");
/** What he is without them. */
const own = kept<number, number>("ownTitles");
/** Older worlds lent one title at a time. */
const lent = kept<number, { before: number; until: number }>("lentTitles");
const day = 86_400;

/** Also those that have ended. */
export const titleEnds = (uid: number): ReadonlyMap<number, number> => ends.get(uid) ?? new Map();

export function grantTitle(me: Account, level: number, days: number) {
  if (!own.has(me.uid)) own.set(me.uid, me.title);
  const from = Math.max(ends.get(me.uid)?.get(level) ?? 0, seconds());
  const until = from + days * day;
  ends.inner(me.uid).set(level, until);
  settle(me);
  wait(me.uid, until);
}

const wait = (uid: number, until: number) =>
  after((until - seconds()) * 1000, () => {
    const me = accounts.get(uid);
    if (me) whole(() => settle(me));
  });

/** The highest one counts. With it comes and goes all that it allows, everywhere. */
function settle(me: Account) {
  const held = [...titleEnds(me.uid)].flatMap(([level, until]) => (until > seconds() ? level : []));
  const title = Math.max(own.get(me.uid) ?? 0, ...held);
  if (title === me.title) return;
  me.title = title;
  if (title < mayHide.inRankings) showEverywhere(me.uid);
  if (title < mayHide.inRooms) showInRooms(me.uid);
  showAnew(me);
}

onceRead(() => {
  for (const [uid, { before, until }] of [...lent]) {
    own.set(uid, before);
    ends.inner(uid).set(accounts.get(uid)?.title ?? before, until);
    lent.delete(uid);
  }
  for (const [uid, terms] of ends) for (const until of terms.values()) wait(uid, until);
});

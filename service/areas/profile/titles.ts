import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { kept, whole } from "../../world/kept";
import { syncAccount } from "../pay/purse";

/** Titles that end, with those that come back then. Times in seconds. */
const lent = kept<number, { before: number; until: number }>("lentTitles");
const seconds = () => Math.floor(now() / 1000);

export function lendTitle(me: Account, title: number, days: number) {
  const known = lent.get(me.uid);
  const from = known && me.title === title ? known.until : seconds();
  lent.set(me.uid, { before: known?.before ?? me.title, until: from + days * 86400 });
  me.title = title;
  syncAccount(me);
}

function end(uid: number, before: number) {
  const me = accounts.get(uid);
  lent.delete(uid);
  if (!me) return;
  me.title = before;
  syncAccount(me);
}

setInterval(() => {
  for (const [uid, { before, until }] of lent) if (until <= seconds()) whole(() => end(uid, before));
}, 60_000).unref();

import { clock } from "../../base/clock";
import { fromJson, toInt, toObject } from "../../base/read";
import { Session } from "../../base/session/Session";

const note = "quorin.matching";
/** How long the service keeps the place of a player without a connection, in milliseconds. */
const patience = 60_000;

/** A search that continues after a reload. Opening the page's address starts none, as strangers may send links. */
export const ongoingSearch = {
  keep(category: string, life: AbortSignal) {
    const save = () => sessionStorage.setItem(note, JSON.stringify({ category, uid: Session.uid, at: clock.now }));
    globalThis.addEventListener?.("pagehide", save, { signal: life });
    life.addEventListener("abort", () => globalThis.sessionStorage?.removeItem(note), { once: true });
  },
  is(wanted: string) {
    const { category, uid, at } = toObject(fromJson(sessionStorage.getItem(note) ?? ""));
    return category === wanted && uid === Session.uid && clock.isNear(toInt(at), patience);
  },
};

import { clock } from "../../base/clock";
import { fromJson, toInt, toObject } from "../../base/read";
import { Session } from "../../base/session/Session";

const note = "quorin.matching";
/** So long the service holds a place for who has no line, in milliseconds. */
const patience = 60_000;

/** The search of a page that is loaded anew goes on. Its address alone begins none: strangers send links. */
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

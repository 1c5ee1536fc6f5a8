import { Config, setting } from "../phone/Config";
import { fromJson, toInt, toItems, toText } from "../read";
import { Session } from "../session/Session";
import { md5 } from "./md5";

/** A request that costs something, and whose answer has not come. */
export interface Try {
  wish: string;
  /** The word that the service may know it by: it does each once. */
  once: string;
  /** When it was sent for the first time, in milliseconds by this phone's clock. */
  at: number;
  /** What it took from the account, as far as who asked knows. */
  cents: number;
}

const triesOf = (uid: number) => setting(`requests.unsure:${uid}`, { of: "phone", secret: false });
/** From the first try on: a service knows the word as long. Later whoever wants the same has seen what became of it, and means another one. */
const patience = 600_000;
const most = 20;

const readTry = ({ wish, once, at, cents }: Record<string, unknown>): Try => ({
  wish: toText(wish),
  once: toText(once),
  at: toInt(at),
  cents: toInt(cents),
});
const read = (uid: number) =>
  toItems(fromJson(Config.get(triesOf(uid))), readTry).filter(({ at }) => Math.abs(Date.now() - at) < patience);
const write = (uid: number, tries: Try[]) => Config.set(triesOf(uid), JSON.stringify(tries.slice(-most)));

/** The words whose answers this page still waits for. After a new start all that was left counts as lost. */
const underway = new Set<string>();

/**
 * What was asked for and may have been done, by account. It is written down before the request leaves, and outlives our page:
 * who reads that the line failed opens the app anew, and would pay twice.
 */
export const unsure = {
  nameOf: (path: string, about: string) => md5(`${path} ${about}`),
  /** A lost try of it. One that still has its answer to come is passed over: the same gift twice at a time is two gifts. */
  find: (wish: string, uid = Session.uid) => read(uid).find((one) => one.wish === wish && !underway.has(one.once)),
  /** Takes up a lost try of the same, or begins a new one. Gives its word. */
  begin(wish: string, uid: number, cents = 0): string {
    const last = unsure.find(wish, uid);
    const once = last?.once ?? crypto.randomUUID();
    underway.add(once);
    if (!last) write(uid, [...read(uid), { wish, once, at: Date.now(), cents }]); // nobody waits for the disk: the login could change before the request leaves
    return once;
  },
  lose: (once: string) => void underway.delete(once),
  forget(once: string, uid = Session.uid) {
    underway.delete(once);
    write(
      uid,
      read(uid).filter((one) => one.once !== once),
    );
  },
};

import type { IncomeKind } from "../../../wire/earnings";
import type { OncePath } from "../../../wire/once";
import { clock } from "../clock";
import { Config, setting } from "../phone/Config";
import { fromJson, toList } from "../read";
import { Session } from "../session/Session";
import { md5 } from "./md5";
import type { RequestNames } from "./requestName";

/** How the statement tells of it, as far as who asked knows. All sums in whole cents. */
export interface Spending {
  /** Withdrawals are told apart by the income that they come from. */
  op: "consume" | "pay" | IncomeKind;
  cents: number;
  /** Before a coupon: some services write that down, others what was due. */
  price?: number;
  /** One that waits for its sender may stand among the locked ones alone. */
  isEnvelope?: boolean;
  /** Paid with another app, which takes its time. */
  isOutside?: boolean;
}

/** A request that costs something. */
export interface JournalEntry {
  /** The digests of its names. */
  wish: string;
  /** The word that the service may know it by: it does each once. */
  once: string;
  /** When it was sent for the first time, in milliseconds by the service's clock. */
  at: number;
  /** The earliest that this may have been. */
  from?: number;
  spent?: Spending | undefined;
  /** When its answer came. Kept for its line in the statement, which is no lost try's. */
  done?: number;
}

const triesOf = (uid: number) => setting(`requests.unsure:${uid}`, { of: "phone", secret: false });
/** From the first try on: a service knows the word as long. Later whoever wants the same has seen what became of it, and means another one. */
const patience = 600_000;
const most = 20;

const namesIn = (wish: string) => wish.split(" ");

const isLeft = ({ done }: JournalEntry) => !done;
const read = (uid: number) =>
  (toList(fromJson(Config.get(triesOf(uid)))) as JournalEntry[]).filter(({ at }) => !clock.isOver(at + patience));
const write = (uid: number, tries: JournalEntry[]) => {
  const [left, done] = [tries.filter(isLeft), tries.filter((one) => !isLeft(one))];
  return Config.set(triesOf(uid), JSON.stringify([...done.slice(-most), ...left.slice(-most)]));
};

/** The words whose answers this page still waits for. After a new start all that was left counts as lost. */
const underway = new Set<string>();

/**
 * What was asked for and may have been done, by account. It is written down before the request leaves, and outlives our page:
 * who reads that the line failed opens the app anew, and would pay twice.
 */
export const requestJournal = {
  /** Payments with another app are known by their names alone, whatever path they take. */
  nameOf: (about: RequestNames, path?: OncePath) =>
    [about]
      .flat()
      .map((name) => md5(path ? `${path} ${name}` : name))
      .join(" "),
  /** Who tries again for some of the same people means the same: between two taps somebody stands up. */
  isSame: (wish: string, other: string) => namesIn(wish).some((name) => namesIn(other).includes(name)),
  /** Lost tries of it. One that still has its answer to come is passed over: the same gift twice at a time is two gifts. */
  all: (wish: string, uid = Session.uid) =>
    read(uid).filter((one) => requestJournal.isSame(one.wish, wish) && isLeft(one) && !underway.has(one.once)),
  find: (wish: string, uid = Session.uid): JournalEntry | undefined => requestJournal.all(wish, uid)[0],
  /** What else may stand in the statement. */
  besides: (wish: string) => read(Session.uid).filter((one) => !requestJournal.isSame(one.wish, wish) || !isLeft(one)),
  /** Takes up a lost try of the same, or begins a new one. Gives its word. */
  begin(wish: string, uid: number, spent?: Spending): string {
    const last = requestJournal.find(wish, uid) ?? {
      wish,
      once: crypto.randomUUID(),
      at: clock.now,
      from: clock.nowAtLeast,
      spent,
    };
    const names = new Set([...namesIn(last.wish), ...namesIn(wish)]); // either may be for somebody whom the other leaves out
    underway.add(last.once);
    // nobody waits for the disk: the login could change before the request leaves
    write(uid, [...read(uid).filter(({ once }) => once !== last.once), { ...last, wish: [...names].join(" "), spent }]);
    return last.once;
  },
  lose: (once: string) => void underway.delete(once),
  /** It was not done, or costs nothing. */
  forget(once: string, uid = Session.uid) {
    underway.delete(once);
    write(
      uid,
      read(uid).filter((one) => one.once !== once),
    );
  },
  /** It was done, and its user knows. */
  settle(once: string, uid = Session.uid) {
    underway.delete(once);
    write(
      uid,
      read(uid).flatMap((one) => (one.once !== once ? one : one.spent ? { ...one, done: clock.now } : [])),
    );
  },
};

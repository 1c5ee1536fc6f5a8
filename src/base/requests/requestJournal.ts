import type { IncomeKind } from "../../../wire/earnings";
import type { IdempotentPath } from "../../../wire/once";
import { clock } from "../clock";
import { Config, setting } from "../phone/Config";
import { fromJson, toList } from "../read";
import { Session } from "../session/Session";
import { md5 } from "./md5";
import type { RequestNames } from "./requestName";

/** The entry that a payment leaves in the account's statement, as far as the sender knows. All sums are in whole cents. */
export interface Spending {
  /** The kind of entry. Withdrawals are distinguished by the income that they come from. */
  op: "consume" | "pay" | IncomeKind;
  cents: number;
  /** The price before a coupon. Some services write this into the statement, others the sum that was due. */
  price?: number;
  /** Whether it is an envelope, which may be listed only among the locked sums until it is opened. */
  isEnvelope?: boolean;
  /** Whether another app makes the payment, which may take a while. */
  isOutside?: boolean;
}

/** A request that costs something. */
export interface JournalEntry {
  /** The digests of the request's names, separated by spaces. */
  wish: string;
  /** The id by which the service recognises a repeated request. */
  once: string;
  /** When it was first sent, in milliseconds by the service's clock. */
  at: number;
  /** The earliest possible value of `at`, if the clock was uncertain. */
  from?: number;
  spent?: Spending | undefined;
  /** When the response came. Kept so that the payment's entry in the statement is not taken for that of a lost request. */
  done?: number;
}

const triesOf = (uid: number) => setting(`requests.unsure:${uid}`, { of: "phone", secret: false });
/**
 * For how long after the first attempt a lost request is repeated, in milliseconds. The service recognises repeats just as
 * long; later the same tap is a new request.
 */
const repeatPeriod = 600_000;
const maxStored = 20;

const namesIn = (wish: string) => wish.split(" ");

const isLeft = ({ done }: JournalEntry) => !done;
const read = (uid: number) =>
  (toList(fromJson(Config.get(triesOf(uid)))) as JournalEntry[]).filter(({ at }) => !clock.isOver(at + repeatPeriod));
const write = (uid: number, tries: JournalEntry[]) => {
  const [left, done] = [tries.filter(isLeft), tries.filter((one) => !isLeft(one))];
  return Config.set(triesOf(uid), JSON.stringify([...done.slice(-maxStored), ...left.slice(-maxStored)]));
};

/** The ids of requests that this page still waits for. After a restart all others count as lost. */
const underway = new Set<string>();

/**
 * The requests that may have cost something, by account. Stored before they are sent, because users restart the app after an
 * error, and would pay twice.
 */
export const requestJournal = {
  /** The digests of a request's names. Payments with another app leave out `path`, as they may send requests to several. */
  nameOf: (about: RequestNames, path?: IdempotentPath) =>
    [about]
      .flat()
      .map((name) => md5(path ? `${path} ${name}` : name))
      .join(" "),
  /** Whether two requests share a name. A repeated gift may have fewer receivers than the lost one. */
  isSame: (wish: string, other: string) => namesIn(wish).some((name) => namesIn(other).includes(name)),
  /**
   * All lost requests with such a name. One that still waits for its response is not lost: two equal gifts at once are two
   * gifts.
   */
  all: (wish: string, uid = Session.uid) =>
    read(uid).filter((one) => requestJournal.isSame(one.wish, wish) && isLeft(one) && !underway.has(one.once)),
  find: (wish: string, uid = Session.uid): JournalEntry | undefined => requestJournal.all(wish, uid)[0],
  /** Requests with other names, and settled ones with these names. Their payments may be in the statement, too. */
  besides: (wish: string) => read(Session.uid).filter((one) => !requestJournal.isSame(one.wish, wish) || !isLeft(one)),
  /** Returns the id of a lost request with such a name, so that the caller repeats it, or else a new id. */
  begin(wish: string, uid: number, spent?: Spending): string {
    const last = requestJournal.find(wish, uid) ?? {
      wish,
      once: crypto.randomUUID(),
      at: clock.now,
      from: clock.nowAtLeast,
      spent,
    };
    const names = new Set([...namesIn(last.wish), ...namesIn(wish)]); // each may have names that the other lacks
    underway.add(last.once);
    // not awaited, as the login could change before the request is sent
    write(uid, [...read(uid).filter(({ once }) => once !== last.once), { ...last, wish: [...names].join(" "), spent }]);
    return last.once;
  },
  lose: (once: string) => void underway.delete(once),
  /** Removes a request that was not executed, or cost nothing. */
  forget(once: string, uid = Session.uid) {
    underway.delete(once);
    write(
      uid,
      read(uid).filter((one) => one.once !== once),
    );
  },
  /** Notes that a request was executed, and that the user knows it. */
  settle(once: string, uid = Session.uid) {
    underway.delete(once);
    write(
      uid,
      read(uid).flatMap((one) => (one.once !== once ? one : one.spent ? { ...one, done: clock.now } : [])),
    );
  },
};

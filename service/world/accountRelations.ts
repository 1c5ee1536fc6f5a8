import { now } from "./clock";
import { persistentMap } from "./kept";

/** Directed relations between accounts, each with its start. Stored in both directions, so that either side is found quickly. */
class Ties {
  readonly #from;
  readonly #to;

  constructor(name: string) {
    this.#from = persistentMap<number, Map<number, number>>(name);
    this.#to = persistentMap<number, Map<number, number>>(`${name}.back`);
  }

  add(uid: number, other: number, since = now()) {
    if (uid === other || this.has(uid, other)) return;
    this.#from.getOrCreateMap(uid).set(other, since);
    this.#to.getOrCreateMap(other).set(uid, since);
  }

  delete(uid: number, other: number) {
    this.#from.get(uid)?.delete(other);
    this.#to.get(other)?.delete(uid);
  }

  has = (uid: number, other: number) => this.#from.get(uid)?.has(other) ?? false;
  since = (uid: number, other: number) => this.#from.get(uid)?.get(other);
  /** Accounts to which this one has the relation, newest first. */
  from = (uid: number) => newest(this.#from.get(uid));
  to = (uid: number) => newest(this.#to.get(uid));
}

const newest = (ties: Map<number, number> = new Map()) => [...ties].sort(([, a], [, b]) => b - a).map(([uid]) => uid);

const follows = new Ties("follows");
const blocks = new Ties("blocks");
const marks = persistentMap<number, Map<number, string>>("marks");
/** When each account last opened its list of fans. */
const looked = persistentMap<number, number>("looked");

const watchers = new Set<(uid: number) => void>();
const tell = (uid: number) => {
  for (const listener of watchers) listener(uid);
};

/**
 * Who follows, blocks and renames whom. Two who follow each other are friends; a block ends both follows and prevents new ones.
 */
export const accountRelations = {
  follow(uid: number, other: number, since?: number) {
    if (accountRelations.isEitherBlocked(uid, other)) return;
    follows.add(uid, other, since);
    tell(other);
  },
  unfollow(uid: number, other: number) {
    follows.delete(uid, other);
    tell(other);
  },
  /** Calls `listener` with the account whose fans have changed. */
  onFans: (listener: (uid: number) => void) => void watchers.add(listener),
  isFollowing: follows.has,
  followsSince: follows.since,
  isFriend: (uid: number, other: number) => follows.has(uid, other) && follows.has(other, uid),

  followed: follows.from,
  fans: follows.to,
  /** Fans since the account last opened its list of them. */
  newFans: (uid: number) => follows.to(uid).filter((fan) => (follows.since(fan, uid) ?? 0) > (looked.get(uid) ?? 0)),
  seeFans: (uid: number) => void looked.set(uid, now()),
  friends: (uid: number) => follows.from(uid).filter((other) => follows.has(other, uid)),

  block(uid: number, other: number) {
    blocks.add(uid, other);
    follows.delete(uid, other);
    follows.delete(other, uid);
  },
  unblock: (uid: number, other: number) => blocks.delete(uid, other),
  isBlocking: blocks.has,
  blocked: blocks.from,
  /** Whether either has blocked the other, so that no message passes. */
  isEitherBlocked: (uid: number, other: number) => blocks.has(uid, other) || blocks.has(other, uid),

  /** The private name that `uid` gave `other`. */
  markOf: (uid: number, other: number) => marks.get(uid)?.get(other) ?? "",
  mark(uid: number, other: number, name: string) {
    if (name) marks.getOrCreateMap(uid).set(other, name);
    else marks.get(uid)?.delete(other);
  },
};

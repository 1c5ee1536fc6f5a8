import { now } from "./clock";
import { keep } from "./kept";

/** Who turned to whom, and since when. Both sides read the same entries. */
class Ties {
  #from = new Map<number, Map<number, number>>();
  #to = new Map<number, Map<number, number>>();

  add(uid: number, other: number, since = now()) {
    if (uid === other || this.has(uid, other)) return;
    for (const [side, one, two] of [[this.#from, uid, other] as const, [this.#to, other, uid] as const]) {
      const ties = side.get(one) ?? new Map<number, number>();
      side.set(one, ties.set(two, since));
    }
  }

  delete(uid: number, other: number) {
    this.#from.get(uid)?.delete(other);
    this.#to.get(other)?.delete(uid);
  }

  has = (uid: number, other: number) => this.#from.get(uid)?.has(other) ?? false;
  since = (uid: number, other: number) => this.#from.get(uid)?.get(other);
  /** Newest first. */
  from = (uid: number) => newest(this.#from.get(uid));
  to = (uid: number) => newest(this.#to.get(uid));

  save = () => [...this.#from].flatMap(([uid, others]) => [...others].map(([other, since]) => [uid, other, since] as const));
  load(saved: ReturnType<Ties["save"]>) {
    this.#from.clear();
    this.#to.clear();
    for (const tie of saved) this.add(...tie);
  }
}

const newest = (ties: Map<number, number> = new Map()) => [...ties].sort(([, a], [, b]) => b - a).map(([uid]) => uid);

const follows = new Ties();
const blocks = new Ties();
const marks = new Map<string, string>();
/** When each account last looked at its fans. */
const looked = new Map<number, number>();

/** Friends are two who follow each other. A block ends what was between them, and nothing new begins while it lasts. */
export const relations = {
  follow(uid: number, other: number, since?: number) {
    if (!relations.isApart(uid, other)) follows.add(uid, other, since);
  },
  unfollow: (uid: number, other: number) => follows.delete(uid, other),
  isFollowing: follows.has,
  isFriend: (uid: number, other: number) => follows.has(uid, other) && follows.has(other, uid),

  followed: follows.from,
  fans: follows.to,
  /** Those who came since the account last looked at them. */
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
  /** One of them blocked the other: no message passes. */
  isApart: (uid: number, other: number) => blocks.has(uid, other) || blocks.has(other, uid),

  /** The name under which somebody remembers another; nobody else reads it. */
  markOf: (uid: number, other: number) => marks.get(`${uid} ${other}`) ?? "",
  mark(uid: number, other: number, name: string) {
    if (name) marks.set(`${uid} ${other}`, name);
    else marks.delete(`${uid} ${other}`);
  },
};

keep(
  "relations",
  () => ({ follows: follows.save(), blocks: blocks.save(), marks: [...marks] }),
  (saved) => {
    follows.load(saved.follows);
    blocks.load(saved.blocks);
    for (const [pair, name] of saved.marks) marks.set(pair, name);
  },
);
keep(
  "looked",
  () => [...looked],
  (saved) => {
    for (const [uid, at] of saved) looked.set(uid, at);
  },
);

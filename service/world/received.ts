import { accounts } from "./accounts";
import { chance } from "./chance";
import { goods } from "./goods";
import { keep } from "./kept";

const received = new Map<number, Map<number, number>>();

/** Notes what somebody was given, for the wall of gifts on his page. */
export function receive(uid: number, good: number, number = 1) {
  const wall = wallOf(uid);
  wall.set(good, (wall.get(good) ?? 0) + number);
}

/** How often each gift came, by its id. Simulated people had a life before this world was first opened. */
export function wallOf(uid: number): Map<number, number> {
  const known = received.get(uid);
  if (known) return known;
  const wall = new Map<number, number>();
  const luck = chance(`gifts ${uid}`);
  const gifts = [...goods.values()].filter(({ kind }) => kind === "gift");
  if (accounts.get(uid)?.simulated)
    for (const { id, price } of gifts) {
      const number = Math.floor((luck.next() ** 3 * 60_000) / price);
      if (number) wall.set(id, number);
    }
  received.set(uid, wall);
  return wall;
}

keep(
  "received",
  () => [...received].map(([uid, wall]) => [uid, [...wall]] as const),
  (saved) => {
    for (const [uid, wall] of saved) received.set(uid, new Map(wall));
  },
);

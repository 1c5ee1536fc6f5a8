/*
 * Tells a user which gifts there are, what they cost and how many he holds, and lets the control
 * side put goods into a bag.
 */
import type { BagEntry, GiftOffer } from "../../wire/gifts";
import { api, Reply } from "../server/api";
import { command } from "../server/control";
import { bagOf, type Good, goods, put } from "../world/goods";
import "../world/rooms/giving";

/**
 * Filtered once, when this module loads; goods added later would not appear.
 */
const gifts = [...goods.values()].filter(({ kind }) => kind === "gift");

/** A bag's own numbers begin above those of boxes and keys. */
const stockOf = ({ id }: Good) => 1000 + id;

const naming = [12];
const ranks: Record<number, number> = { 11: 3 };

/**
 * With two held, gift 5 gets `cid` 1005, `cnum` 2 and `ctype` "gift"; with none, 0, 0 and an empty
 * text.
 */
const offerOf = (good: Good, held: number): GiftOffer => ({
  id: good.id,
  name: good.name,
  price: good.price / 100,
  isnaming: Number(naming.includes(good.id)),
  title: ranks[good.id] ?? 0,
  cid: held && stockOf(good),
  cnum: held,
  ctype: held ? "gift" : "",
});

/**
 * The price stays in hundredths here, while an offer's is divided by 100.
 */
const entryOf = (good: Good, num: number): BagEntry => ({
  id: `${stockOf(good)}`,
  cid: stockOf(good),
  type: "gift",
  name: good.name,
  image: `static/gift/${good.id}.png`,
  num,
  price: good.price,
});

api("room/giftConfig", ({ me }) => {
  const bag = bagOf(me.uid);
  const commodities = gifts.filter(({ id }) => bag.has(id)).map((good) => entryOf(good, bag.get(good.id) ?? 0));
  return new Reply(
    gifts.map((good) => offerOf(good, bag.get(good.id) ?? 0)),
    { money: me.money, commodities },
  );
});

declare module "../server/control" {
  interface Commands {
    /** Puts something into somebody's bag. */
    put(args: { uid: number; good: number; number?: number }): void;
  }
}

// A missing `number` is passed on as undefined, so `put` decides what it means.
command("put", ({ uid, good, number }) => put(uid, good, number));

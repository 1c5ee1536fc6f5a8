import type { Packet } from "../../../wire/pay";
import { giveBack, hold, payOut } from "../../areas/pay/held";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { kept, next } from "../../world/kept";
import { Refusal } from "../../world/Refusal";

/** A red envelope that its sender has paid and nobody has yet. Its money is held. */
interface Locked {
  id: number;
  from: number;
  to: number;
  money: number;
  dateline: number;
  /** Who took it off his list. It stays as it is. */
  hidden: number[];
}

const locked = kept<number, Locked>("packets");

const purseOf = (id: number) => `envelope ${id}`;

/** Belongs into a sale's `hand`. Its number comes out of the bills' row: one list shows both, and one word removes them. */
export function lockPacket(from: Account, to: Account, money: number): number {
  const id = next("bill");
  hold(purseOf(id), from, money);
  locked.set(id, { id, from: from.uid, to: to.uid, money, dateline: Math.floor(now() / 1000), hidden: [] });
  return id;
}

const isHis = ({ from, to }: Locked, { uid }: Account) => uid === from || uid === to;
const nameOf = (uid: number) => accounts.get(uid)?.name ?? "";

export const packetsOf = (me: Account): Packet[] =>
  [...locked.values()]
    .filter((packet) => isHis(packet, me) && !packet.hidden.includes(me.uid))
    .map(({ id, from, to, money, dateline }) => ({
      id,
      type: to === me.uid ? ("income" as const) : ("consume" as const),
      money,
      uname: nameOf(from),
      toname: nameOf(to),
      dateline,
    }))
    .reverse();

/** The sender completes it, the receiver returns it; neither can take the other's part. */
export function settlePacket(me: Account, id: number, act: "confirm" | "cancel") {
  const packet = locked.get(id);
  if (!packet || me.uid !== (act === "confirm" ? packet.from : packet.to)) throw new Refusal("红包不存在或已处理");
  const to = accounts.get(packet.to);
  locked.delete(id);
  if (act === "confirm" && to) payOut(purseOf(id), to, `${nameOf(packet.from)}的红包`);
  else giveBack(purseOf(id), `${nameOf(packet.to)}退还了红包`);
}

export function hidePacket(me: Account, id: number): boolean {
  const packet = locked.get(id);
  if (!packet || !isHis(packet, me)) return false;
  packet.hidden = [...packet.hidden, me.uid];
  return true;
}

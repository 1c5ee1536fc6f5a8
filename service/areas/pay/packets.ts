import type { PendingEnvelope } from "../../../wire/pay";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts, isClosed, nameOf } from "../../world/accounts";
import { now, unixNow } from "../../world/clock";
import { DiskTable, nextId, onWorldLoaded, persistentMap } from "../../world/kept";
import { persistentTimers } from "../../world/persistentTimers";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { numberToSerial } from "../../world/serials";
import { sendMessage } from "../chat/messages";
import { holdInEscrow, refundEscrow, releaseEscrow } from "./escrow";
import { syncAccount } from "./purse";

/** A red envelope that is paid and not settled yet. Its money is in escrow. */
interface Locked {
  id: number;
  from: number;
  to: number;
  money: number;
  dateline: number;
  /** Whether the receiver gets the money only after the sender has confirmed. */
  waits: boolean;
  /** Users who removed the envelope from their own list of payments. The envelope stays valid. */
  hidden: number[];
}

type Settled = Locked & { status: "complete" | "cancel" };

const locked = persistentMap<number, Locked>("packets", { waits: true });
/** Settled envelopes, kept because messages in chats still link to them. */
const settled = new DiskTable<Settled>("settledPackets");

const purseOf = (id: number) => `envelope ${id}`;

/** How long the sender can confirm an envelope. */
const day = 86_400_000;

const returns = persistentTimers<number>("packetsReturn", (id) => {
  const packet = locked.get(id);
  if (!packet) return;
  const { from, to, money } = packet;
  end(packet, "未确认的红包退还");
  const content = `${money / 100}元红包24小时内没有确认，已退还给${quoteUserText(nameOf(from))}`;
  if (!accountRelations.isEitherBlocked(from, to)) sendMessage(to, from, { type: "info", content });
});

// Sets the deadline of envelopes that were stored by older versions without one.
onWorldLoaded(() => {
  for (const { id, dateline } of locked.values()) {
    if (returns.at(id) === undefined) returns.set(id, Math.max(0, dateline * 1000 + day - now()));
  }
});

/**
 * Creates a paid envelope. Call it in a sale's `fulfill`. Its id differs from those of all bills, because one list shows and
 * removes both.
 */
export function createPacket(from: Account, to: Account, money: number, waits = true): number {
  const id = nextId("bill");
  holdInEscrow(purseOf(id), from, money);
  returns.set(id, day);
  locked.set(id, { id, from: from.uid, to: to.uid, money, dateline: unixNow(), waits, hidden: [] });
  return id;
}

const isHis = ({ from, to }: Locked, { uid }: Account) => uid === from || uid === to;

export const packetsOf = (me: Account): PendingEnvelope[] =>
  [...locked.values()]
    .filter((packet) => isHis(packet, me) && !packet.hidden.includes(me.uid))
    .map(({ id, from, to, money, dateline }) => ({
      id: numberToSerial(id),
      type: to === me.uid ? ("income" as const) : ("consume" as const),
      money,
      uname: nameOf(from),
      toname: nameOf(to),
      dateline,
    }))
    .reverse();

/** When an envelope returns to its sender by itself, in seconds; 0 once it is settled. */
export const packetReturnTime = (id: number) => Math.floor((returns.at(id) ?? 0) / 1000);

/** Finds an envelope, for its two sides only. */
export function requirePacket(me: Account, id: number): Omit<Settled, "status"> & { status: "sent" | Settled["status"] } {
  const waiting = locked.get(id);
  const packet = waiting ? { ...waiting, status: "sent" as const } : Number.isSafeInteger(id) && settled.get(id);
  if (!packet || !isHis(packet, me)) throw new Refusal("红包不存在");
  return packet;
}

/** Settles an envelope: its money goes to `to`, or back to the sender. */
function end(packet: Locked, back: string, to?: Account) {
  const { id, from } = packet;
  if (to) releaseEscrow(purseOf(id), to, `${nameOf(from)}的红包`);
  else refundEscrow(purseOf(id), back);
  settled.put({ ...packet, status: to ? "complete" : "cancel" }, id);
  locked.delete(id);
  returns.clear(id);
  const receiver = accounts.get(packet.to);
  if (receiver) syncAccount(receiver); // updates the receiver's open envelope page, even if he gets nothing
}

/** Settles an envelope: only its sender can confirm it, and only its receiver can return it. */
export function settlePacket(me: Account, id: number, act: "confirm" | "cancel") {
  const packet = locked.get(id);
  if (!packet || me.uid !== (act === "confirm" ? packet.from : packet.to)) throw new Refusal("红包不存在或已处理");
  const to = accounts.get(packet.to);
  end(packet, `${nameOf(packet.to)}退还了红包`, act === "confirm" && to && !isClosed(to) ? to : undefined);
}

/** Settles an envelope and writes so into the chat, because the earlier message there does not change. */
export function answerPacket(me: Account, id: number, act: "confirm" | "cancel") {
  settlePacket(me, id, act);
  const { from, to, money, status } = requirePacket(me, id);
  if (accountRelations.isEitherBlocked(from, to)) return;
  const sum = `${money / 100}元红包`;
  const content =
    status === "complete" ? `${quoteUserText(nameOf(from))}确认了${sum}` : `${sum}已退还给${quoteUserText(nameOf(from))}`;
  sendMessage(me.uid, me.uid === from ? to : from, { type: "info", content });
}

export function hidePacket(me: Account, id: number): boolean {
  const packet = locked.get(id);
  if (!packet || !isHis(packet, me)) return false;
  packet.hidden = [...packet.hidden, me.uid];
  return true;
}

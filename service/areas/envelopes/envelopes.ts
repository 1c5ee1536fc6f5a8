import { randomUUID } from "node:crypto";
import { type Account, isAppUser, nameOf } from "../../world/accounts";
import { now } from "../../world/clock";
import { DiskTable, nextId, persistentMap } from "../../world/kept";
import { persistentTimers } from "../../world/persistentTimers";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { seededRandom } from "../../world/seededRandom";
import { groups, nextLogNumber } from "../chat/groups";
import { sendCommand, sendMessage } from "../chat/messages";
import { holdInEscrow, refundEscrow, releaseEscrow } from "../pay/escrow";
import { splitEnvelope } from "./splitEnvelope";

/** A red envelope for a family. All sums in whole cents. */
export interface Envelope {
  id: number;
  group: number;
  from: number;
  /** The sender's greeting. */
  wish: string;
  /** Random shares; otherwise all are equal. */
  isLucky: boolean;
  /** The number of shares, and their sum. */
  total: number;
  money: number;
  /** The shares that are left, the next one first. */
  left: number[];
  /** Shares that were taken, the newest first. Times in milliseconds. */
  taken: { uid: number; money: number; at: number }[];
  /** The envelope's place in the order of all messages. Old envelopes lack it. */
  since?: number;
}

const open = persistentMap<number, Envelope>("openEnvelopes");
/** Envelopes from which nothing more can be taken. */
const over = new DiskTable<Envelope>("envelopes");

const day = 86_400_000;
const purseOf = (id: number) => `package ${id}`;

function end(envelope: Envelope) {
  over.put(envelope, envelope.id);
  open.delete(envelope.id);
}

/** Returns the rest to the sender and writes so into the family's chat. */
function takeBack(envelope: Envelope) {
  const { id, from, group } = envelope;
  const cents = refundEscrow(purseOf(id), "未领取的红包退还");
  end(envelope);
  const content = `${quoteUserText(nameOf(from))}的红包还有${cents / 100}元没人领，已退还`;
  sendMessage(from, { group }, { type: "info", content });
}

const returns = persistentTimers<number>("envelopesReturn", (id) => {
  const envelope = open.get(id);
  if (envelope) takeBack(envelope);
});

// Returns what is left in a family's envelopes when the family ends, as nobody can take a share any more.
groups.onEnd((id) => {
  for (const envelope of [...open.values()].filter(({ group }) => group === id)) takeBack(envelope);
});

/** Creates an envelope. Call it in a sale's `fulfill`. */
export function createEnvelope(from: Account, wish: Pick<Envelope, "group" | "wish" | "isLucky" | "total" | "money">): Envelope {
  const id = nextId("envelope");
  const luck = wish.isLucky ? seededRandom(randomUUID()) : undefined;
  holdInEscrow(purseOf(id), from, wish.money);
  returns.set(id, day);
  return open.add(id, {
    ...wish,
    id,
    from: from.uid,
    left: splitEnvelope(wish.money, wish.total, luck),
    taken: [],
    since: nextLogNumber(),
  });
}

export const unclaimedEnvelopes = () => [...open.values()];

export const shareOf = ({ taken }: Envelope, { uid }: Account) => taken.find((share) => share.uid === uid)?.money;

/** Whether the user may see the envelope's shares: he sent it, has a share, or is still in the family. */
export const maySeeShares = (envelope: Envelope, me: Account) =>
  envelope.from === me.uid || shareOf(envelope, me) !== undefined || !!groups.member(envelope.group, me.uid);

/** Whether the user was in the family when the envelope was sent, so that his chat shows it. */
const hasSeen = ({ group, since = 0 }: Envelope, { uid }: Account) =>
  groups.heardBy(uid).some(({ id, from, until }) => id === group && from <= since && since <= until);

export function requireEnvelope(me: Account, id: number): Envelope {
  const envelope = Number.isSafeInteger(id) ? (open.get(id) ?? over.get(id)) : undefined;
  if (!envelope || !(maySeeShares(envelope, me) || hasSeen(envelope, me))) throw new Refusal("红包不存在");
  return envelope;
}

/** Why the user can no longer get a share; undefined if he can. */
export function noShareReasonFor(envelope: Envelope, me: Account): string | undefined {
  const { id, group, taken, total } = envelope;
  if (open.has(id)) return maySeeShares(envelope, me) ? undefined : "你已不在这个家族，无法领取";
  if (taken.length === total) return "手慢了，红包派完了";
  return groups.get(group) ? "红包已超过24小时，无法领取" : "家族已解散，没人领的钱已退还";
}

/** Tells the sender who has taken a share. */
function tellGiver({ from, group, left }: Envelope, { uid, name }: Account) {
  if (uid === from || !isAppUser(from)) return;
  const message = `${quoteUserText(name)}领取了你的红包${left.length ? "" : "，红包已被领完"}`;
  sendCommand(from, "group.package.notify", { groupId: group, message });
}

/** Gives the user a share. A repeated request after a lost response changes nothing. */
export function takeShare(me: Account, id: number) {
  const envelope = requireEnvelope(me, id);
  if (shareOf(envelope, me) !== undefined) return;
  const why = noShareReasonFor(envelope, me);
  if (why) throw new Refusal(why);
  const [money = 0, ...left] = envelope.left;
  envelope.left = left;
  envelope.taken = [{ uid: me.uid, money, at: now() }, ...envelope.taken];
  releaseEscrow(purseOf(id), me, `${nameOf(envelope.from)}的红包`, money);
  tellGiver(envelope, me);
  sendCommand({ group: envelope.group }, "group.package.change", { packageId: id }); // updates pages that show this envelope
  if (left.length) return;
  returns.clear(id);
  end(envelope);
}

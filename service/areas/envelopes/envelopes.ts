import { randomUUID } from "node:crypto";
import { type Account, isAppUser, nameOf } from "../../world/accounts";
import { now } from "../../world/clock";
import { DiskTable, nextId, persistentMap } from "../../world/kept";
import { persistentTimers } from "../../world/persistentTimers";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { seededRandom } from "../../world/seededRandom";
import { groups, newStamp } from "../chat/groups";
import { sendCommand, sendMessage } from "../chat/messages";
import { holdInEscrow, refundEscrow, releaseEscrow } from "../pay/escrow";
import { splitEnvelope } from "./splitEnvelope";

/** Money that somebody shares out among his family. All sums in whole cents. */
export interface Envelope {
  id: number;
  group: number;
  from: number;
  /** What he wishes them. */
  wish: string;
  /** Shares by luck; else all are equal. */
  isLucky: boolean;
  /** So many shares, and what they come to. */
  total: number;
  money: number;
  /** What the next ones get. */
  left: number[];
  /** The last one first. Times in milliseconds. */
  taken: { uid: number; money: number; at: number }[];
  /** Its place among all that is said; old ones have none. */
  since?: number;
}

const open = persistentMap<number, Envelope>("openEnvelopes");
/** Nobody takes anything out of these any more. */
const over = new DiskTable<Envelope>("envelopes");

const day = 86_400_000;
const purseOf = (id: number) => `package ${id}`;

function end(envelope: Envelope) {
  over.put(envelope, envelope.id);
  open.delete(envelope.id);
}

/** What nobody has taken goes back, and the family reads so. */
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

// nobody could take anything any more
groups.onEnd((id) => {
  for (const envelope of [...open.values()].filter(({ group }) => group === id)) takeBack(envelope);
});

/** Belongs into a sale's `hand`. */
export function fillEnvelope(from: Account, wish: Pick<Envelope, "group" | "wish" | "isLucky" | "total" | "money">): Envelope {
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
    since: newStamp(),
  });
}

export const openEnvelopes = () => [...open.values()];

export const shareOf = ({ taken }: Envelope, { uid }: Account) => taken.find((share) => share.uid === uid)?.money;

/** Members of the family have a part in it, and whoever gave it or has his share, wherever he is now. */
export const hasPart = (envelope: Envelope, me: Account) =>
  envelope.from === me.uid || shareOf(envelope, me) !== undefined || !!groups.member(envelope.group, me.uid);

/** He was there when it was given: its line stands in his chat. */
const hasSeen = ({ group, since = 0 }: Envelope, { uid }: Account) =>
  groups.heardBy(uid).some(({ id, from, until }) => id === group && from <= since && since <= until);

export function envelopeFor(me: Account, id: number): Envelope {
  const envelope = Number.isSafeInteger(id) ? (open.get(id) ?? over.get(id)) : undefined;
  if (!envelope || !(hasPart(envelope, me) || hasSeen(envelope, me))) throw new Refusal("红包不存在");
  return envelope;
}

/** Why he gets nothing any more. */
export function closedFor(envelope: Envelope, me: Account): string | undefined {
  const { id, group, taken, total } = envelope;
  if (open.has(id)) return hasPart(envelope, me) ? undefined : "你已不在这个家族，无法领取";
  if (taken.length === total) return "手慢了，红包派完了";
  return groups.get(group) ? "红包已超过24小时，无法领取" : "家族已解散，没人领的钱已退还";
}

/** The giver reads in the family's chat who takes a share. */
function tellGiver({ from, group, left }: Envelope, { uid, name }: Account) {
  if (uid === from || !isAppUser(from)) return;
  const message = `${quoteUserText(name)}领取了你的红包${left.length ? "" : "，红包已被领完"}`;
  sendCommand(from, "group.package.notify", { groupId: group, message });
}

/** Whoever asks again, since the answer got lost, has his share already. */
export function takeShare(me: Account, id: number) {
  const envelope = envelopeFor(me, id);
  if (shareOf(envelope, me) !== undefined) return;
  const why = closedFor(envelope, me);
  if (why) throw new Refusal(why);
  const [money = 0, ...left] = envelope.left;
  envelope.left = left;
  envelope.taken = [{ uid: me.uid, money, at: now() }, ...envelope.taken];
  releaseEscrow(purseOf(id), me, `${nameOf(envelope.from)}的红包`, money);
  tellGiver(envelope, me);
  sendCommand({ group: envelope.group }, "group.package.change", { packageId: id }); // who looks at it sees who was quicker
  if (left.length) return;
  returns.clear(id);
  end(envelope);
}

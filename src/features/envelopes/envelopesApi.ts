import { envelopeStates, packetStates, type EnvelopeGreeting as SentGiver } from "../../../wire/envelopes";
import type { UntrustedFields } from "../../../wire/replies";
import type { Serial } from "../../../wire/requestSchema";
import { oneOf, toInt, toItems, toObject, toText } from "../../base/read";
import { ask, askReply } from "../../base/requests/ask";

export async function loadEnvelopeRecipient(uid: number, signal: AbortSignal) {
  const { mark, name, icon } = toObject(await ask("cloud/profile/", { query: { type: "private", uid }, signal }));
  return { name: toText(mark) || toText(name), icon: toText(icon) };
}

/** Loads the number of family members: an envelope has at most one share for each. */
export const loadFamilySize = async (groupId: number, signal: AbortSignal) =>
  toInt(toObject(await ask("fleet/packageConfig/", { form: { groupId }, signal })).num);

/** Loads a red envelope between the user and another person. */
export async function loadPersonalEnvelope(id: Serial, signal: AbortSignal) {
  const sent = toObject(await ask("money/info/", { query: { id: id || "0" }, signal }));
  const other = toObject(sent.profile);
  return {
    from: toInt(sent.uid),
    other: { name: toText(other.name), icon: toText(other.icon) },
    /** In whole cents. */
    money: toInt(sent.money),
    /** Whether its sender still has to confirm it. */
    waits: toInt(sent.confirm) !== 0,
    status: oneOf(packetStates, sent.status),
    /** When the money returns to the sender, in seconds. */
    until: toInt(sent.until),
  };
}

export type PersonalEnvelopeData = Awaited<ReturnType<typeof loadPersonalEnvelope>>;

export const settlePersonalEnvelope = (id: Serial, act: "confirm" | "cancel") =>
  ask(`money/${act}/`, { form: { id: id || "0" } });

/** The sender of an envelope for a family. */
export type EnvelopeGiver = ReturnType<typeof readGiver>;

function readGiver({ sender, description }: UntrustedFields<SentGiver>) {
  const { uid, name, icon } = toObject(sender);
  return { uid: toInt(uid), name: toText(name), icon: toText(icon), wish: toText(description) };
}

/** `display` "open": `message` is the token to open it. "result": already opened. Else `message` may tell the reason. */
export async function loadEnvelope(packageId: Serial, signal: AbortSignal) {
  const { data, display, message } = await askReply("fleet/packageQuery/", { query: { packageId: packageId || "0" }, signal });
  return { giver: readGiver(toObject(data)), display: oneOf(envelopeStates, display), message: toText(message) };
}

export const openEnvelope = (ptoken: string) => ask("fleet/packageOpen", { query: { ptoken } });

/** Loads the shares of an envelope. All sums in whole cents. */
export async function loadEnvelopeShares(packageId: Serial, signal: AbortSignal) {
  const reply = await askReply("fleet/packageResult/", { query: { packageId: packageId || "0" }, signal });
  const envelope = toObject(reply.package);
  const best = toInt(reply.max);
  return {
    giver: readGiver(envelope),
    taken: toInt(envelope.num),
    total: toInt(envelope.total),
    money: toInt(envelope.money),
    own: toInt(reply.history),
    shares: toItems(reply.data, ({ uid, name, icon, dateline_message, money }) => ({
      uid: toInt(uid),
      name: toText(name),
      icon: toText(icon),
      when: toText(dateline_message),
      money: toInt(money),
      isBest: toInt(money) >= best,
    })),
  };
}

export type EnvelopeShares = Awaited<ReturnType<typeof loadEnvelopeShares>>;

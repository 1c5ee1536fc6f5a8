import { displays, packetStates, type Giver as SentGiver } from "../../../wire/envelopes";
import type { Serial } from "../../../wire/questions";
import type { Fields } from "../../../wire/replies";
import { oneOf, toInt, toItems, toMap, toText } from "../../base/read";
import { ask, askWhole } from "../../base/requests/ask";

export async function loadPerson(uid: number, signal: AbortSignal) {
  const { mark, name, icon } = toMap(await ask("cloud/profile/", { query: { type: "private", uid }, signal }));
  return { name: toText(mark) || toText(name), icon: toText(icon) };
}

/** How many people share what is given there. */
export const countFamily = async (groupId: number, signal: AbortSignal) =>
  toInt(toMap(await ask("fleet/packageConfig/", { form: { groupId }, signal })).num);

/** A red envelope between the user and somebody else. */
export async function loadPacket(id: Serial, signal: AbortSignal) {
  const sent = toMap(await ask("money/info/", { query: { id: id || "0" }, signal }));
  const other = toMap(sent.profile);
  return {
    from: toInt(sent.uid),
    other: { name: toText(other.name), icon: toText(other.icon) },
    /** In whole cents. */
    money: toInt(sent.money),
    /** Its sender has to confirm it. */
    waits: toInt(sent.confirm) !== 0,
    status: oneOf(packetStates, sent.status),
    /** When it goes back by itself, in seconds. */
    until: toInt(sent.until),
  };
}

export type Packet = Awaited<ReturnType<typeof loadPacket>>;

export const answerPacket = (id: Serial, act: "confirm" | "cancel") => ask(`money/${act}/`, { form: { id: id || "0" } });

/** Who shares out money among his family. */
export type Giver = ReturnType<typeof readGiver>;

function readGiver({ sender, description }: Fields<SentGiver>) {
  const { uid, name, icon } = toMap(sender);
  return { uid: toInt(uid), name: toText(name), icon: toText(icon), wish: toText(description) };
}

/** `display` "open": `message` opens it. "result": the user has his share. Else `message` may say why there is none. */
export async function loadEnvelope(packageId: Serial, signal: AbortSignal) {
  const { data, display, message } = await askWhole("fleet/packageQuery/", { query: { packageId: packageId || "0" }, signal });
  return { giver: readGiver(toMap(data)), display: oneOf(displays, display), message: toText(message) };
}

export const openEnvelope = (ptoken: string) => ask("fleet/packageOpen", { query: { ptoken } });

/** All sums in whole cents. */
export async function loadShares(packageId: Serial, signal: AbortSignal) {
  const reply = await askWhole("fleet/packageResult/", { query: { packageId: packageId || "0" }, signal });
  const envelope = toMap(reply.package);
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

export type Shares = Awaited<ReturnType<typeof loadShares>>;

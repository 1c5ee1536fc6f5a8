import { randomBytes } from "node:crypto";
import { AgoraDestoryReason } from "../../../wire/voice";
import { hasListeners } from "../../voice/voice";
import { accounts, isSimulated } from "../../world/accounts";
import { now } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { rateLimit } from "../../world/rateLimit";
import { sendCommand } from "../chat/messages";
import { hasWrittenTo } from "../chat/written";

interface Call {
  caller: number;
  peer: number;
  /** The caller's and the other one's. */
  tokens: [string, string];
  since: number;
  /** Who came into its channel first. */
  first?: number;
  /** Since when both are there. */
  met?: number;
}

/** So long it rings, and a little longer: clients count by themselves. */
const patience = 35_000;

const isYoung = ({ since }: Call) => now() - since < patience;

/**
 * Both call at the same moment, or one of them has lost his page and calls again: that is one call.
 * Simulated people think anew about each.
 */
const between = (caller: number, peer: number) =>
  [...calls.all].find(([name, call]) => {
    const uids = [call.caller, call.peer];
    return uids.includes(caller) && uids.includes(peer) && !isSimulated(peer) && (isYoung(call) || hasListeners(name));
  });

/** A call fills the other one's screen: who rings again after each refusal would keep him from all else, and from blocking that person. */
const rings = rateLimit(5, 10 * 60_000, "呼叫太频繁了，请稍后再试");
/** By whom they ring. All together have one limit, or a few of them would take turns. Whom he knows gets through. */
const strangersRings = rateLimit(5, 10 * 60_000, "呼叫对方的陌生人太多了，请先发消息联系");

function countRing(caller: number, peer: number) {
  const pair = `${caller} ${peer}`;
  rings.check(pair);
  if (!hasWrittenTo(peer, caller)) strangersRings.take(peer);
  rings.count(pair);
}

/** In seconds, by the channel and either of the two: whose line was lost reports when it is back. */
const lengths = new Map<string, number>();

/** What two people have with each other until one of them ends it, by the name of its voice channel. */
export const calls = {
  all: persistentMap<string, Call>("calls"),

  open(caller: number, peer: number): Pick<Call, "tokens"> & { channelName: string } {
    const [known, call] = between(caller, peer) ?? [];
    if (known && call) {
      calls.all.set(known, { ...call, since: now() });
      return { channelName: known, tokens: call.caller === caller ? call.tokens : [call.tokens[1], call.tokens[0]] };
    }
    if (!isSimulated(peer)) countRing(caller, peer);
    for (const [name, call] of calls.all) {
      if (call.caller === caller && isYoung(call)) calls.end(name, caller, "Cancel");
      else if (!isYoung(call) && !hasListeners(name)) calls.all.delete(name); // both went without a word
    }
    const channelName = `call-${randomBytes(8).toString("hex")}`;
    const token = () => randomBytes(18).toString("base64url");
    const tokens: Call["tokens"] = [token(), token()];
    calls.all.set(channelName, { caller, peer, tokens, since: now() });
    return { channelName, tokens };
  },

  tokenOf(channel: string, uid: number): string | undefined {
    const call = calls.all.get(channel);
    return call && { [call.peer]: call.tokens[1], [call.caller]: call.tokens[0] }[uid];
  },

  /** Opens the channel of its voices. */
  admits: (token: string, channel: string, uid: number) => calls.tokenOf(channel, uid) === token,

  /** He can speak and hear there. */
  came(channel: string, uid: number) {
    const call = calls.all.get(channel);
    if (!call) return;
    const { first = uid, met = first === uid ? undefined : now() } = call;
    calls.all.set(channel, { ...call, first, ...(met && { met }) });
  },

  /** Somebody rings him, he rings somebody, or they talk. */
  isCalling: (uid: number) =>
    [...calls.all].some(([name, call]) => [call.caller, call.peer].includes(uid) && (isYoung(call) || hasListeners(name))),

  /** An invitation may be read long after the caller gave up. */
  rings(channel: string, uid: number) {
    const call = calls.all.get(channel);
    return call?.peer === uid && isYoung(call);
  },

  /**
   * Whoever is first ends it for both, and the other one learns why. What else is reported then is an echo.
   * Gives for how many seconds they talked: both phones note the same.
   */
  end(channel: string, by: number, reason: AgoraDestoryReason): number {
    const call = calls.all.get(channel);
    if (!call || calls.tokenOf(channel, by) === undefined) return lengths.get(`${channel} ${by}`) ?? 0;
    calls.all.delete(channel);
    const other = by === call.caller ? call.peer : call.caller;
    // whoever did not answer is not told that the caller did not
    const told = reason === "Timeout" && by === call.caller ? "Cancel" : reason;
    const duration = call.met ? Math.floor((now() - call.met) / 1000) : 0;
    if (lengths.size > 1000) lengths.clear();
    for (const uid of [by, other]) lengths.set(`${channel} ${uid}`, duration);
    sendCommand(other, "leavel", { channelName: channel, reason: AgoraDestoryReason[told], ...(duration && { duration }) });
    return duration;
  },
};

accounts.onLoginEnded(({ uid }) => {
  for (const [name, { caller, peer }] of calls.all) if (uid === caller || uid === peer) calls.end(name, uid, "Cancel");
});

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
  /** Voice tokens: the caller's, then the other user's. */
  tokens: [string, string];
  since: number;
  /** The first user who joined the channel. */
  first?: number;
  /** Since when both have been in the channel. */
  met?: number;
}

/** How long a call rings, in milliseconds. A little longer than on clients, which have their own timers. */
const patience = 35_000;

const isYoung = ({ since }: Call) => now() - since < patience;

/** The open call of these two. Used if both call at once, or one calls again after a reload, but not for simulated users. */
const between = (caller: number, peer: number) =>
  [...calls.all].find(([name, call]) => {
    const uids = [call.caller, call.peer];
    if (!uids.includes(caller) || !uids.includes(peer) || isSimulated(peer)) return false;
    return hasListeners(name) || (!call.met && isYoung(call)); // an answered call without users is over: both have reloaded
  });

/** Limits repeated calls. A call fills the screen, so the other user could not even block the caller. */
const rings = rateLimit(5, 10 * 60_000, "呼叫太频繁了，请稍后再试");
/** One limit for all strangers together, as they could take turns. People whom the called user knows get through. */
const strangersRings = rateLimit(5, 10 * 60_000, "对方暂时无法接听陌生人的来电，请先发消息联系");

function countRing(caller: number, peer: number) {
  const pair = `${caller} ${peer}`;
  rings.check(pair);
  if (!hasWrittenTo(peer, caller)) strangersRings.take(peer);
  rings.count(pair);
}

/** Called when a call is answered. Only unwanted calls count towards the limits. */
function uncountRing({ caller, peer }: Call) {
  rings.uncount(`${caller} ${peer}`);
  if (!hasWrittenTo(peer, caller)) strangersRings.uncount(peer);
}

/** The length of each ended call in seconds, by channel and user. Users who were offline report the end later. */
const lengths = new Map<string, number>();

/** Calls by the name of their voice channel, until one of the two ends them. */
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
      else if (!isYoung(call) && !hasListeners(name)) calls.all.delete(name); // removes an old call that neither user has ended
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

  /** Whether this token opens the voice channel. */
  admits: (token: string, channel: string, uid: number) => calls.tokenOf(channel, uid) === token,

  /** Called when a user has joined the voice channel. */
  came(channel: string, uid: number) {
    const call = calls.all.get(channel);
    if (!call) return;
    const { first = uid, met = first === uid ? undefined : now() } = call;
    if (met && !call.met) uncountRing(call);
    calls.all.set(channel, { ...call, first, ...(met && { met }) });
  },

  /** Whether a user is in a call, or one is ringing. */
  isCalling: (uid: number) =>
    [...calls.all].some(([name, call]) => [call.caller, call.peer].includes(uid) && (isYoung(call) || hasListeners(name))),

  /** Whether a call still rings for this user. He may read the invitation after the caller has given up. */
  rings(channel: string, uid: number) {
    const call = calls.all.get(channel);
    return call?.peer === uid && isYoung(call);
  },

  /** Ends a call and tells the other side why. Returns the seconds that they talked, also for a later report of the same call. */
  end(channel: string, by: number, reason: AgoraDestoryReason): number {
    const call = calls.all.get(channel);
    if (!call || calls.tokenOf(channel, by) === undefined) return lengths.get(`${channel} ${by}`) ?? 0;
    calls.all.delete(channel);
    const other = by === call.caller ? call.peer : call.caller;
    // For the called user, a caller's timeout is a cancelled call.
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

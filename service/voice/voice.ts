import { performance } from "node:perf_hooks";
import type { WebSocket } from "ws";
import type { VoiceRequest, VoiceRole } from "../../wire/voice";
import { onJsonMessage, registerSocketPath } from "../server/sockets";
import { accounts } from "../world/accounts";
import { createDisconnectTimers } from "../world/createDisconnectTimers";
import { Channel } from "./Channel";
import { type BotClip, loadVoiceClip } from "./clips";
import type { VoicePeer } from "./VoicePeer";

/** The rules for one kind of channel: who may join, and who hears whom. `hears` is called for every packet. */
interface VoiceRules {
  admits(token: string, channel: string, uid: number): boolean;
  /** The listeners of this user: everybody, nobody, or these users. */
  hears(channel: string, uid: number, role: VoiceRole): boolean | ReadonlySet<number>;
  /** Whether this user is invisible, so that no other client may learn of him. */
  hides?(channel: string, uid: number): boolean;
  /** Called when the user's audio connection works, also after a reconnect. */
  came?(channel: string, uid: number): void;
  /** Called when the user's connection was lost and he did not come back. */
  lost?(channel: string, uid: number): void;
}

/** The rules of rooms, calls and games. Each returns false for channels that are not its own. */
export const voiceRules: VoiceRules[] = [];
/** Whether a token is valid for a channel. Refuses an empty one, which would equal that of a channel without a token. */
export const isValidVoiceToken: VoiceRules["admits"] = (token, ...entry) =>
  typeof token === "string" && token !== "" && voiceRules.some((rules) => rules.admits(token, ...entry));
const hears: VoiceRules["hears"] = (...speaker) => {
  for (const rules of voiceRules) {
    const listeners = rules.hears(...speaker);
    if (listeners) return listeners;
  }
  return false;
};

/** Close codes of a client whose user leaves on purpose. After other codes the service waits for a reconnect. */
const left = [1000, 1005];
const patience = 8000;
const speakers = createDisconnectTimers();

const channels = new Map<string, Channel>();
setInterval(() => {
  for (const channel of channels.values()) channel.tellVolumes();
}, 500).unref();

function channelOf(name: string) {
  const channel = channels.get(name) ?? new Channel();
  channels.set(name, channel);
  return channel;
}

const isSeen = (...visitor: [channel: string, uid: number]) => !voiceRules.some((rules) => rules.hides?.(...visitor));

/** Tells the others who joins or leaves. The user himself gets a list of all once he is connected. */
function announce(name: string, uid: number, news: "userJoined" | "userOffline") {
  const channel = channels.get(name);
  if (isSeen(name, uid)) channel?.tell({ [news]: uid }, channel.members.get(uid));
}

function come(name: string, me: VoicePeer) {
  const { uid } = me;
  const channel = channels.get(name);
  if (channel?.members.get(uid) !== me) return;
  speakers.isBack(`${name} ${uid}`);
  for (const { came } of voiceRules) came?.(name, uid);
  announce(name, uid, "userJoined");
  const others = channel.people.filter((other) => other !== uid && isSeen(name, other));
  me.tell({ others });
}

/**
 * Waits for a user who lost his connection. Skips those who were never connected, because a phone that cannot connect tries
 * again and again.
 */
const miss = (name: string, { uid, isConnected }: VoicePeer) =>
  isConnected && speakers.isAway(`${name} ${uid}`, patience, () => giveUp(name, uid));

async function join(socket: WebSocket, entry: NonNullable<VoiceRequest["join"]>): Promise<VoicePeer | undefined> {
  const { token, channel: name, uid } = entry;
  const { VoicePeer } = await import("./VoicePeer"); // takes a second to load, so only if voice is used
  if (!isValidVoiceToken(token, name, uid)) {
    socket.send(JSON.stringify({ error: "token" }));
    socket.close();
    return undefined;
  }
  if (socket.readyState !== socket.OPEN) return undefined;
  const me = new VoicePeer(socket, entry);
  const channel = channelOf(name);
  const old = channel.members.get(uid);
  channel.members.set(uid, me);
  old?.end("elsewhere");
  if (old) miss(name, old);
  socket.on("close", (code) => {
    me.end();
    if (channel.members.get(uid) !== me) return;
    channel.members.delete(uid);
    if (!channel.members.size) channels.delete(name);
    if (left.includes(code) && me.isConnected) announce(name, uid, "userOffline");
    else miss(name, me);
  });
  const offer = await me.offer(
    () => come(name, me),
    (source, sound) => {
      if (channel.members.get(uid) === me) channel.hear(uid, source, sound, hears(name, uid, me.role));
    },
  );
  me.tell({ offer });
  return me;
}

function giveUp(name: string, uid: number) {
  announce(name, uid, "userOffline");
  for (const { lost } of voiceRules) lost?.(name, uid);
}

registerSocketPath("api", "/voice", (socket) => {
  let member: VoicePeer | undefined;
  const take = async (request: VoiceRequest) => {
    if (request.join && !member) member = await join(socket, request.join);
    if (request.answer) member?.answer(request.answer).catch(() => socket.close());
    if (request.role && member) member.role = request.role;
  };
  let turn = Promise.resolve();
  onJsonMessage<VoiceRequest>(
    socket,
    () => accounts.get(member?.uid ?? 0),
    (request) => (turn = turn.then(() => take(request))),
  );
});

/** Removes a user from a channel, so that he neither speaks nor hears. */
export function removeVoice(channel: string, uid: number) {
  channels.get(channel)?.members.get(uid)?.end("removed");
}

accounts.onLoginEnded(({ uid }) => {
  for (const name of channels.keys()) removeVoice(name, uid);
});

/** Whether a real user is there to listen. */
export const hasListeners = (channel: string) => channels.has(channel);

/** Adds a simulated person to a channel, if real users are there. */
export function joinVoiceAsBot(name: string, uid: number) {
  channels.get(name)?.guests.add(uid);
  announce(name, uid, "userJoined");
}

/** Plays a recording of a simulated person, until its end or until he may no longer speak. */
export async function playClip(name: string, uid: number, clip: BotClip) {
  const source = {};
  const packets = await loadVoiceClip(clip);
  const begin = performance.now();
  for (const [index, payload] of packets.entries()) {
    const wait = begin + index * 20 - performance.now();
    if (wait > 0) await new Promise((done) => setTimeout(done, wait));
    const listeners = hears(name, uid, 1);
    if (!listeners) return;
    const volume = Math.min(255, Math.max(0, (payload.length - 40) * 5)); // silence makes small packets
    channels.get(name)?.hear(uid, source, { payload, sequenceNumber: index, timestamp: index * 960, volume }, listeners);
  }
}

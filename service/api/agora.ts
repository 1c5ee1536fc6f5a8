import { randomBytes } from "node:crypto";
import type { CallChannel, CallInvitation } from "../../wire/voice";
import { asWritten, peopleSend, writeFor } from "../im/kinds";
import { sendCommand } from "../im/messages";
import { api, Refusal, Reply } from "../server/api";
import { command } from "../server/control";
import type { Clip } from "../voice/clips";
import { say, voiceRules } from "../voice/voice";
import { accounts } from "../world/accounts";

declare module "../server/control" {
  interface Commands {
    /** Lets somebody speak in a voice channel; answers when the clip is over. */
    say(args: { channel: string; uid: number; clip: Clip }): Promise<void>;
    /** Opens a call between two people, and gives its channel with their tokens in the same order. */
    call(args: { uids: [number, number] }): { channelName: string; tokens: [string, string] };
    endCall(args: { channelName: string }): void;
  }
}

/** The calls between two people that are on: each side's token, by the channel's name. */
const calls = new Map<string, Map<number, string>>();

voiceRules.push({
  admits: (token, channel, uid) => calls.get(channel)?.get(uid) === token,
  hears: (channel, uid) => calls.get(channel)?.has(uid) ?? false,
});

function openCall(caller: number, peer: number) {
  const channelName = `call-${randomBytes(8).toString("hex")}`;
  const [mine, theirs] = [randomBytes(18).toString("base64url"), randomBytes(18).toString("base64url")];
  calls.set(channelName, new Map([[caller, mine]]).set(peer, theirs));
  return { channelName, tokens: [mine, theirs] as [string, string] };
}

command("say", ({ channel, uid, clip }) => say(channel, uid, clip));
command("call", ({ uids }) => openCall(...uids));
command("endCall", ({ channelName }) => void calls.delete(channelName));

peopleSend("phone", asWritten);

api("agora/channel", ({ me, form }) => {
  const peer = accounts.get(Number(form.targetId));
  if (!peer || peer === me || form.type !== "private") throw new Refusal("暂时无法呼叫对方");
  const { channelName, tokens } = openCall(me.uid, peer.uid);
  const extra: CallInvitation = { type: "phone", uid: me.uid, token: tokens[1], channelName };
  return new Reply({ token: tokens[0], channelName } satisfies CallChannel, { name: me.name, extra: writeFor(me.uid, extra) });
});

/** Whether an invitation still stands: it may be read long after the caller gave up. */
api("agora/verify", ({ me, form }) => {
  if (!calls.get(form.channelName ?? "")?.has(me.uid)) throw new Refusal("通话已结束");
});

/** Whoever leaves first ends the call; the other side learns why. */
api("agora/leavel", ({ me, form: { channelName = "", reason = "0" } }) => {
  const call = calls.get(channelName);
  if (!call?.has(me.uid)) return;
  calls.delete(channelName);
  for (const uid of call.keys()) if (uid !== me.uid) sendCommand(uid, "leavel", { channelName, reason: Number(reason) });
});

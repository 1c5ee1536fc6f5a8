import { AgoraDestoryReason, type CallChannel, type CallInvitation } from "../../../wire/voice";
import { api, ReplyWithExtras } from "../../server/api";
import { registerCommand } from "../../server/control";
import type { BotClip } from "../../voice/clips";
import { playClip, voiceRules } from "../../voice/voice";
import { accounts } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { isIssuedExtra, noteIssuedExtra, registerSendableExtra } from "../chat/kinds";
import { mayReach } from "../chat/rules";
import { calls } from "./calls";

declare module "../../server/control" {
  interface Commands {
    /** Plays a clip as this user in a voice channel. Resolves when it is over. */
    say(args: { channel: string; uid: number; clip: BotClip }): Promise<void>;
    /** Opens a call between two users. Returns its channel and their tokens, in the same order. */
    call(args: { uids: [number, number] }): { channelName: string; tokens: [string, string] };
    endCall(args: { channelName: string }): void;
  }
}

voiceRules.push({
  admits: calls.admits,
  came: calls.came,
  hears: (channel, uid) => calls.tokenOf(channel, uid) !== undefined,
  lost: (channel, uid) => void calls.end(channel, uid, "Cancel"),
});

registerCommand("say", ({ channel, uid, clip }) => playClip(channel, uid, clip));
registerCommand("call", ({ uids }) => calls.open(...uids));
registerCommand("endCall", ({ channelName }) => void calls.all.delete(channelName));

registerSendableExtra("phone", isIssuedExtra);

api("agora/channel", ({ me, form: { type, targetId } }) => {
  const peer = accounts.get(targetId);
  if (!peer || peer === me || type !== "private" || !mayReach(me, peer.uid)) throw new Refusal("暂时无法呼叫对方");
  const { channelName, tokens } = calls.open(me.uid, peer.uid);
  const extra: CallInvitation = { type: "phone", uid: me.uid, token: tokens[1], channelName };
  // A user who is being called by the other one gets no invitation to send: both would announce the same call.
  const isCalled = calls.rings(channelName, me.uid);
  return new ReplyWithExtras({ token: tokens[0], channelName } satisfies CallChannel, {
    name: me.name,
    extra: isCalled ? undefined : noteIssuedExtra(me.uid, extra),
  });
});

api("agora/verify", ({ me, form: { channelName } }) => {
  if (!calls.rings(channelName, me.uid)) throw new Refusal("通话已结束");
});

const reasons = Object.keys(AgoraDestoryReason) as AgoraDestoryReason[];

api("agora/leavel", ({ me, form: { channelName, reason = 0 } }) => ({
  duration: calls.end(channelName, me.uid, reasons[reason] ?? "Unknown"),
}));

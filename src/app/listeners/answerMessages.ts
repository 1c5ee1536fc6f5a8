import { eventCenter } from "../../base/events";
import { getManager, hasManager } from "../../base/managers";
import { AudioPlayHelper } from "../../base/media/AudioPlayHelper";
import { toInt, toMap, toText } from "../../base/read";
import { Session } from "../../base/session/Session";
import { MessageContent, parseExtra } from "../../link/im/MessageContent";
import { stack } from "../../toolkit/stack";
import { callStands } from "../appApi";

declare module "../../base/events" {
  interface EventMap {
    /** The open chat plays a magic emote. */
    "UserChat.PlayEmoji": string;
  }
}

type Extra = Record<string, unknown>;

const emotes = ["emoji", "magic", "yellow", "gif", "dan", "custom"];
/** They tell of orders with a sound of their own. */
const quietAccounts = [100000014, 100000021];

/** Rings when somebody calls, unless the call is over by now. Who writes cannot call in another's name. */
async function ring({ messageId, senderId }: MessageContent, { uid, token, channelName }: Extra) {
  if (toInt(uid) !== toInt(senderId) || !hasManager("main", "openPhoneScreen")) return;
  const channel = toText(channelName);
  if (!(await callStands(channel)) || !Session.isLogined) return;
  const call = { type: "phone", targetId: toInt(uid), token: toText(token), channelName: channel, messageId, isActive: false };
  getManager("main").openPhoneScreen(call);
}

/** Its chat is the page on top. */
function isOpen({ targetId }: MessageContent) {
  const { name, args } = stack.top ?? {};
  return name === "/userChat" && toInt(toMap(args).targetId) === toInt(targetId);
}

/** What a new message does on any screen. */
export async function answer(message: MessageContent) {
  const extra = parseExtra(message.extra);
  const received = message.messageDirection === "RECEIVE";
  if (message.type === "text") {
    if (extra.type === "phone") return received ? ring(message, extra) : undefined;
    const icon = toText(extra.icon);
    const isMagic = emotes.includes(toText(extra.type)) && icon.startsWith("magic.");
    if (isMagic && isOpen(message)) eventCenter.emit("UserChat.PlayEmoji", icon);
  }
  const isNewOrder = message.type === "info" && extra.type === "order" && extra.state === "sent";
  if (received && isNewOrder && !quietAccounts.includes(toInt(message.senderId))) await AudioPlayHelper.playAudio("order");
}

eventCenter.addListener("im.message.received", async ({ message }) => {
  try {
    await answer(MessageContent.fromJson(message));
  } catch (error) {
    reportError(error);
  }
});

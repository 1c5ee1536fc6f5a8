import { emoteKinds } from "../../../wire/cards";
import { houseAccounts } from "../../../wire/houseAccounts";
import { orderStates } from "../../../wire/orders";
import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { AudioPlayHelper } from "../../base/media/AudioPlayHelper";
import { oneOf, toInt, toObject, toText } from "../../base/read";
import { Session } from "../../base/session/Session";
import { extraOf, messageKindOf } from "../../link/im/cards";
import { MessageContent } from "../../link/im/MessageContent";
import { stack } from "../../toolkit/stack";
import { loadIsCallValid } from "../appApi";

declare module "../../base/events" {
  interface EventMap {
    /** Tells the open chat to play a magic emote. */
    "UserChat.PlayEmoji": string;
  }
}

type Extra = Record<string, unknown>;

/** Accounts whose messages about new orders play no sound. */
const quietAccounts = [houseAccounts.orderNotices, houseAccounts.dispatcher];

/** Rings for an incoming call that is still valid. Ignores a message whose caller is not its sender. */
async function ring({ messageId, senderId }: MessageContent, { uid, token, channelName }: Extra) {
  if (toInt(uid) !== toInt(senderId)) return;
  const channel = toText(channelName);
  if (!(await loadIsCallValid(channel)) || !Session.isLogined) return;
  const call = { type: "phone", targetId: toInt(uid), token: toText(token), channelName: channel, messageId, isActive: false };
  getManager("main").openPhoneScreen(call);
}

/** Whether the chat of this message is the page on top. */
function isOpen({ targetId }: MessageContent) {
  const { name, args } = stack.top ?? {};
  return name === "/userChat" && toInt(toObject(args).targetId) === toInt(targetId);
}

/** Sets off the reactions to a new message, on any screen. */
export async function handleNewMessage(message: MessageContent) {
  const [extra, kind] = [extraOf(message), messageKindOf(message)];
  const received = message.messageDirection === "RECEIVE";
  if (message.type === "text") {
    if (kind === "phone") return received ? ring(message, extra) : undefined;
    const icon = toText(extra.icon);
    const isMagic = oneOf(emoteKinds, kind) && icon.startsWith("magic.");
    if (isMagic && isOpen(message)) eventCenter.emit("UserChat.PlayEmoji", icon);
  }
  const isNewOrder = message.type === "info" && kind === "order" && oneOf(orderStates, extra.state) === "sent";
  if (received && isNewOrder && !quietAccounts.includes(toInt(message.senderId))) await AudioPlayHelper.playAudio("order");
}

eventCenter.addPermanentListener("im.message.received", async ({ message }) => {
  try {
    await handleNewMessage(MessageContent.fromJson(message));
  } catch (error) {
    reportError(error);
  }
});

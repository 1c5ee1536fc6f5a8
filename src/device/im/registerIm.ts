import { callWorker, onMessengerEvent } from "../background";
import type { Channels } from "../Channels";
import { registerNative } from "../channel";
import { createListeners } from "../createListeners";
import { memoizeAsync } from "../memoizeAsync";
import type { Messenger } from "./Messenger";
import "./voicePlayer"; // here from the start, for the first tap

type MessengerMethod = keyof Messenger & keyof Channels["rongcloud"];

/** The messenger's methods in the worker, by their names in the channel. */
const methods: MessengerMethod[] = [
  "connect",
  "logout",
  "forget",
  "sendMessage",
  "resendMessage",
  "insertMessage",
  "getMessage",
  "recallMessage",
  "deleteMessages",
  "setMessageExtra",
  "getHistoryMessages",
  "getConversationListByPage",
  "clearMessagesUnreadStatus",
  "removeConversation",
  "setConversationToTop",
  "setConversationNotificationStatus",
  "getConversationNotificationStatus",
  "getTotalUnreadCount",
  "sendReadReceiptMessage",
];

/** Registers the browser's native side of the messaging channels. `user`: the user's id, and the service's address. */
export function registerIm(user: () => { uid: number; address: string }): void {
  const ask = (method: MessengerMethod, argument?: unknown) =>
    callWorker({ part: "im", method, argument, user: user() }) as Promise<never>;
  const { tell, listen } = createListeners();
  onMessengerEvent(tell);

  const voice = memoizeAsync(() => import("./voice")); // loads once, or else a recording could end before it begins
  registerNative("rongcloud", {
    methods: {
      ...Object.fromEntries(methods.map((name) => [name, (argument: unknown) => ask(name, argument)])),
      open: () => true, // nothing to open, as each call names the account
      sendPhoto: (message: { photo: Blob }) => ask("sendPhoto", { ...message, shown: URL.createObjectURL(message.photo) }),
      startRecordVoice: async () => (await voice()).recordClip((message) => tell({ type: "onRecordDurationChanged", message })),
      finishRecordVoice: async () => (await voice()).endRecording(true),
      cancelRecordVoice: async () => (await voice()).endRecording(false),
      startPlayVoice: async (sound: string) => (await voice()).playSound(sound),
      stopPlayVoice: async () => (await voice()).stopPlaying(),
    },
  });
  registerNative("rongcloud.message", { listen });
}

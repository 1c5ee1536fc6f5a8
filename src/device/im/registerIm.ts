import { callBackground, onMessengerEvent } from "../background";
import { registerNative } from "../channel";
import { createListeners } from "../createListeners";
import { memoizeAsync } from "../memoizeAsync";

/** What the messenger beside the page answers, by the names of the channel. */
const methods = [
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

/** The browser's native side of the messaging channels. `user`: who is logged in now, and where the service is. */
export function registerIm(user: () => { uid: number; address: string }): void {
  const ask = (method: string, argument?: unknown) => callBackground({ part: "im", method, argument, user: user() });
  const { tell, listen } = createListeners();
  onMessengerEvent(tell);

  const voice = memoizeAsync(() => import("./voice")); // or a recording could end before it begins
  registerNative("rongcloud", {
    methods: {
      ...Object.fromEntries(methods.map((name) => [name, (argument: unknown) => ask(name, argument)])),
      open: () => true, // whose they are is told with each call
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

import { R } from "./R";

const ways = {
  text: "chat_with_text",
  video: "chat_with_video",
  online: "chat_with_audio",
  offline: "chat_offline",
} as const;

/** How somebody serves, in words. Empty for a way that this app does not know. */
export const wayName = (type: string) => (Object.hasOwn(ways, type) ? R.string(ways[type as keyof typeof ways]) : "");

import type { ServiceType } from "../../../wire/roomManage";
import { oneOf } from "../../base/read";
import { R } from "./R";

const ways = {
  text: "chat_with_text",
  video: "chat_with_video",
  online: "chat_with_audio",
  offline: "chat_offline",
} as const satisfies Record<ServiceType, string>;

/** How somebody serves. */
export const readWay = (sent: unknown) => oneOf(Object.keys(ways) as ServiceType[], sent);

/** The same in words. Empty for a way that this app does not know. */
export const wayName = (type = "") => (Object.hasOwn(ways, type) ? R.string(ways[type as keyof typeof ways]) : "");

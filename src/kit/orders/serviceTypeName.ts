import { type ServiceType, serviceTypes } from "../../../wire/roomManage";
import { oneOf } from "../../base/read";
import { R } from "./R";

const ways = {
  text: "chat_with_text",
  video: "chat_with_video",
  online: "chat_with_audio",
  offline: "chat_offline",
} as const satisfies Record<ServiceType, string>;

/** How somebody serves. */
export const readServiceType = (sent: unknown) => oneOf(serviceTypes, sent);

/** The same in words. Empty for a way that this app does not know. */
export function serviceTypeName(sent: string | undefined): string {
  const way = readServiceType(sent);
  return way ? R.string(ways[way]) : "";
}

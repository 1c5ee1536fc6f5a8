import { type ServiceType, serviceTypes } from "../../../wire/roomManage";
import { oneOf } from "../../base/read";
import { R } from "./R";

const ways = {
  text: "chat_with_text",
  video: "chat_with_video",
  online: "chat_with_audio",
  offline: "chat_offline",
} as const satisfies Record<ServiceType, string>;

/** Reads how a companion serves: by text, voice, video or in person. */
export const readServiceType = (sent: unknown) => oneOf(serviceTypes, sent);

/** Name of a service type. Empty for one that this app does not know. */
export function serviceTypeName(sent: string | undefined): string {
  const way = readServiceType(sent);
  return way ? R.string(ways[way]) : "";
}

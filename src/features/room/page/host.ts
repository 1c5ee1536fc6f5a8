import { formatTimeClock } from "../../../base/words/times";
import type { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";

/** Beside eight seats the owner has a place of his own, else the first seat is the host's. */
const hostOf = ({ isEightPosition, creator, positions }: ChatRoomData) => (isEightPosition ? creator : positions[0]);

/** The host's name, after his role in rooms that have a reception. */
export function hostName(room: ChatRoomData): string {
  const { config, isEightPosition } = room;
  const host = hostOf(room);
  if (!config?.reception) return host?.uid ? host.name : "";
  if (!host?.uid) return R.string("room_reception");
  if (config.types === "order" || config.types === "cp-love") return `${R.string("room_reception")}: ${host.name}`;
  if (isEightPosition) return `${R.string("room_owner")}：${host.name}`;
  if (config.types === "radio-defend") return `${R.string("room_host")}：${host.name}`;
  return `${R.string("room_reception")}: ${host.name}`;
}

export const formatAverageTime = (count: number, seconds: number) => formatTimeClock(count ? Math.floor(seconds / count) : 0);

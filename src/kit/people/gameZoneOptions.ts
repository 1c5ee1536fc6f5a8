import type { GameZone } from "../../../wire/ownRooms";
import { R } from "./R";

/** The zones in which players of outside games find each other, with the service's keys for them. */
export const gameZoneOptions = (): { key: GameZone; label: string }[] => [
  { key: "qq", label: R.string("zone_qq") },
  { key: "weichat", label: R.string("zone_wechat") },
];

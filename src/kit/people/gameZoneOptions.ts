import type { GameZone } from "../../../wire/ownRooms";
import { R } from "./R";

/** Where players of outside games find each other, by the names that the service has for them. */
export const gameZoneOptions = (): { key: GameZone; label: string }[] => [
  { key: "qq", label: R.string("zone_qq") },
  { key: "weichat", label: R.string("zone_wechat") },
];

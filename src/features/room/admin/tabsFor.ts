import type { Purview } from "../../../../wire/room";
import type { RoomConfig } from "../session/records";

export type AdminTabName =
  "online" | "package" | "log" | "admin" | "week" | "charm_week" | "sweet" | "defend" | "vip" | "forbidden";

/** What somebody may see of a room's people, in the order of the tabs. */
export function tabsFor(purview: Purview, config?: Pick<RoomConfig, "types" | "property">): AdminTabName[] {
  const rankings: AdminTabName[] = ["week", "charm_week", config?.types === "radio-defend" ? "defend" : "sweet", "vip"];
  if (purview === "normal") return rankings;
  const hasManagers = purview === "createor" && config?.property !== "private";
  return ["online", "package", "log", ...(hasManagers ? (["admin"] as const) : []), ...rankings, "forbidden"];
}

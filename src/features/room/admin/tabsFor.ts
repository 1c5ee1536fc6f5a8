import type { Purview } from "../../../../wire/room";
import type { RoomConfig } from "../session/records";

export type AdminTabName =
  "online" | "package" | "log" | "admin" | "week" | "charm_week" | "sweet" | "defend" | "vip" | "forbidden";

/** The tabs that a user may see, in their order. */
export function tabsFor(purview: Purview, config?: Pick<RoomConfig, "types" | "property">): AdminTabName[] {
  const rankings: AdminTabName[] = ["week", "charm_week", config?.types === "radio-defend" ? "defend" : "sweet", "vip"];
  if (purview === "normal") return rankings;
  const hasManagers = purview === "createor" && config?.property !== "private";
  return ["online", "package", "log", ...(hasManagers ? (["admin"] as const) : []), ...rankings, "forbidden"];
}

import type { Purview, RoomConfig } from "../session/records";

export type TabName = "online" | "package" | "log" | "admin" | "week" | "charm_week" | "sweet" | "defend" | "vip" | "forbidden";

/** What somebody may see of a room's people, in the order of the tabs. */
export function tabsFor(purview: Purview, config?: Pick<RoomConfig, "types" | "property">): TabName[] {
  const rankings: TabName[] = ["week", "charm_week", config?.types === "RadioDefend" ? "defend" : "sweet", "vip"];
  if (purview === "Normal") return rankings;
  const hasManagers = purview === "Createor" && config?.property !== "Private";
  return ["online", "package", "log", ...(hasManagers ? (["admin"] as const) : []), ...rankings, "forbidden"];
}

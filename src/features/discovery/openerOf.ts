/*
 * Gives each row of the discovery tab the action for a tap: a screen of some manager, or the page
 * of people nearby.
 */
import { getManager } from "../../base/managers";
import { stack } from "../../toolkit/stack";
import type { DiscoveryItem } from "./discoveryApi";
import { discoveryItemLabel } from "./looks";

/** What a tap on the row does. */
export function openerOf({ name, tabs, games }: DiscoveryItem): () => unknown {
  const title = discoveryItemLabel(name);
  // Managers are looked up inside the returned functions, so at the tap and not before. Without a
  // default case, strict type checks report a section name that has no action.
  switch (name) {
    case "manito":
      return () => getManager("category_selector").openListTabScreen({ title, tabs: games });
    case "joy":
    case "black":
    case "game":
      return () => getManager("rank").showRoomList({ tabs, title, showHead: false });
    case "rank":
      return () => getManager("rank").showRank("all");
    case "appearance":
      return () => getManager("video").showVideoList();
    case "active":
      return () => getManager("main").openBannerScreen();
    case "nearby":
      return () => stack.push("/nearby", {});
  }
}

import { getManager, hasManager } from "../../base/managers";
import { stack } from "../../toolkit/stack";
import type { DiscoveryItem } from "./discoveryApi";
import { discoveryItemLabel } from "./looks";

/** What a tap on the place does; undefined if the app has no such page. */
export function openerOf({ name, tabs, games }: DiscoveryItem): (() => unknown) | undefined {
  const title = discoveryItemLabel(name);
  switch (name) {
    case "manito":
      return hasManager("category_selector", "openListTabScreen")
        ? () => getManager("category_selector").openListTabScreen({ title, tabs: games })
        : undefined;
    case "joy":
    case "black":
    case "game":
      return hasManager("rank", "showRoomList")
        ? () => getManager("rank").showRoomList({ tabs, title, showHead: false })
        : undefined;
    case "rank":
      return hasManager("rank", "showRank") ? () => getManager("rank").showRank("all") : undefined;
    case "appearance":
      return hasManager("video", "showVideoList") ? () => getManager("video").showVideoList() : undefined;
    case "active":
      return hasManager("main", "openBannerScreen") ? () => getManager("main").openBannerScreen() : undefined;
    case "nearby":
      return () => stack.push("/nearby", {});
  }
}

import { type DiscoverySectionName, discoverySectionNames } from "../../../wire/discovery";
import type { ListTabHeadItem, TabItem } from "../../base/managers";
import { toInt, toItems, toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

/** A row of the discovery tab, such as a kind of rooms, the people nearby or the rankings. */
export interface DiscoveryItem {
  name: DiscoverySectionName;
  online: number;
  /** Kinds of rooms. */
  tabs: TabItem[];
  games: ListTabHeadItem[];
  title: string;
  /** The first in the rankings, and his noble title. */
  leader: { icon: string; level: number };
}

export async function loadDiscoveryItems(signal: AbortSignal): Promise<DiscoveryItem[]> {
  const found = toObject(await ask("room/found", { query: { v: 1 }, signal }));
  return discoverySectionNames.flatMap((name) => {
    const { display, online, tab, games, title, icon } = toObject(found[name]);
    if ((display as unknown) !== true) return [];
    return {
      name,
      online: toInt(online),
      tabs: Object.entries(toObject(tab)).map(([type, label]) => ({ type, name: toText(label) })),
      games: toItems(games, (game) => ({ cid: toInt(game.cid), name: toText(game.name), icon: toText(game.icon) })),
      title: toText(title),
      leader: { icon: toText(icon), level: toInt(title) },
    };
  });
}

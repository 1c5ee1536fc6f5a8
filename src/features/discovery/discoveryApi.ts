import { type FoundName, foundNames } from "../../../wire/discovery";
import type { ListTabHeadItem, TabItem } from "../../base/managers";
import { toInt, toItems, toMap, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

/** A place that people can be found in. */
export interface DiscoveryItem {
  name: FoundName;
  online: number;
  /** Kinds of rooms. */
  tabs: TabItem[];
  games: ListTabHeadItem[];
  title: string;
  /** Whoever leads the rankings, and his noble title. */
  leader: { icon: string; level: number };
}

export async function loadFound(signal: AbortSignal): Promise<DiscoveryItem[]> {
  const found = toMap(await ask("room/found", { query: { v: 1 }, signal }));
  return foundNames.flatMap((name) => {
    const { display, online, tab, games, title, icon } = toMap(found[name]);
    if ((display as unknown) !== true) return [];
    return {
      name,
      online: toInt(online),
      tabs: Object.entries(toMap(tab)).map(([type, label]) => ({ type, name: toText(label) })),
      games: toItems(games, (game) => ({ cid: toInt(game.cid), name: toText(game.name), icon: toText(game.icon) })),
      title: toText(title),
      leader: { icon: toText(icon), level: toInt(title) },
    };
  });
}

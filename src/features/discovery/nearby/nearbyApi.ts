import { askWhole } from "../../../base/ask";
import { toInt, toItems, toList, toMap, toText } from "../../../base/read";
import type { PageOf } from "../../../kit/PagedList";
import { relations } from "../../../link/Relations";

/** Of whom: 0 everybody, 1 men, 2 women. */
export type Sex = 0 | 1 | 2;

export interface Around {
  sex: Sex;
  cityCode: string;
  longitude: number;
  latitude: number;
}

export interface Stranger {
  uid: number;
  name: string;
  inRoom: number;
  /** The skill that he offers, or 0. */
  pid: number;
  /** As it came: the card reads it itself. */
  item: Record<string, unknown>;
}

export async function loadNearby(around: Around, page: number, signal: AbortSignal): Promise<PageOf<Stranger>> {
  const { data, more } = await askWhole("home/nearby", { query: { page }, form: { ...around }, signal });
  const rows = toItems(toMap(toList(data)[0]).data, (item): Stranger | undefined => {
    const uid = toInt(item.uid);
    if (uid <= 0) return undefined;
    relations.learn(uid, toInt(item.follow) > 0);
    return {
      uid,
      name: toText(item._nick) || toText(item.name),
      inRoom: toInt(item.in_room),
      pid: toInt(item._isinterest) > 0 ? 0 : toInt(item._pid),
      item,
    };
  });
  return { rows, more: (more as unknown) === true };
}

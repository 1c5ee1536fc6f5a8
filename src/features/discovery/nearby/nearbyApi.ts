/*
 * Loads one page of the people nearby and turns the reply into rows for a paged list.
 */
import { toBool, toItems, toList, toObject } from "../../../base/read";
import { askReply } from "../../../base/requests/ask";
import type { PageOf } from "../../../kit/lists/PagedList";
import { readStranger, type Stranger } from "./readStranger";

/** 0 is everybody, 1 men, 2 women. */
export type SexFilter = 0 | 1 | 2;

interface Around {
  sex: SexFilter;
  cityCode: string;
  longitude: number;
  latitude: number;
}

/**
 * The people are in the `data` of the first element of the reply's `data`. `readStranger` rejects
 * entries without a positive uid.
 */
export async function loadNearby(around: Around, page: number, signal: AbortSignal): Promise<PageOf<Stranger>> {
  const { data, more } = await askReply("home/nearby", { query: { page }, form: { ...around }, signal });
  return { rows: toItems(toObject(toList(data)[0]).data, readStranger), more: toBool(more) };
}

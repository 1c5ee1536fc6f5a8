import type { RequestFields } from "../../../../wire/requestSchema";
import { toBool, toInt, toItems, toText } from "../../../base/read";
import { askReply } from "../../../base/requests/ask";
import type { PageOf } from "../../../kit/lists/PagedList";
import { readGroups } from "../filter/readGroups";
import { readStranger, type Stranger } from "../nearby/readStranger";

/** Loads the filters for strangers, and the interest that the service suggests, if any. */
export async function loadStrangerFilters(signal: AbortSignal) {
  const { data, cid, name } = await askReply("home/strangerswitch/", { form: { cid: 0, version: 1 }, signal });
  return { groups: readGroups(data), cid: toInt(cid), name: toText(name) };
}

/** Fields of the request, without those for paging. */
export type StrangerCriteria = Omit<RequestFields["home/strangerlistnew"], "page" | "pageSize">;

export async function loadStrangers(wish: StrangerCriteria, page: number, signal: AbortSignal): Promise<PageOf<Stranger>> {
  const { data, more } = await askReply("home/strangerlistnew", { form: { page, pageSize: 20, ...wish }, signal });
  // this response uses other field names than `readStranger` expects
  const rows = toItems(data, ({ _name, city, tagName, ...who }) =>
    readStranger({ ...who, _nick: _name, position: city, _name: tagName }),
  );
  return { rows, more: toBool(more) };
}

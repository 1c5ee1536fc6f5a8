import type { ApiRequest } from "./api";
import { pageOf } from "./pageOf";

type Reader = Pick<ApiRequest<{ uid: number } | undefined>, "me" | "device">;

/** The order of a list when each reader loaded its first page. */
const orders = new Map<string, readonly unknown[]>();
const maxOrders = 1000;

/** A page of a list that changes often. Later pages keep the order of the reader's first page, so that no entry is missed. */
export function stablePage<Item>(
  { me, device }: Reader,
  name: string,
  list: readonly Item[],
  keyOf: (item: Item) => unknown,
  page: string | number | undefined,
  size: number,
) {
  const reader = [name, device, me?.uid].join();
  const known = Number(page) > 1 ? orders.get(reader) : undefined;
  const order = known ?? list.map(keyOf);
  if (!known) {
    orders.delete(reader); // makes this reader the newest, because the oldest one is removed when there are too many
    orders.set(reader, order);
    const [oldest = ""] = orders.keys();
    if (orders.size > maxOrders) orders.delete(oldest);
  }
  const items = new Map(list.map((item) => [keyOf(item), item]));
  const { rows, more } = pageOf(order, page, size);
  return { rows: rows.flatMap((key) => items.get(key) ?? []), more };
}

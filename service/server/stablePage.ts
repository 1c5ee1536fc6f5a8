import type { ApiRequest } from "./api";
import { pageOf } from "./pageOf";

type Reader = Pick<ApiRequest<{ uid: number } | undefined>, "me" | "device">;

/** What stood where when somebody saw the first page of a list. */
const orders = new Map<string, readonly unknown[]>();
const most = 1000;

/** A page of a list that moves all the time. Who reads on goes on in the order of his first page, or he would miss somebody. */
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
    orders.delete(reader); // the newest stand last
    orders.set(reader, order);
    const [oldest = ""] = orders.keys();
    if (orders.size > most) orders.delete(oldest);
  }
  const items = new Map(list.map((item) => [keyOf(item), item]));
  const { rows, more } = pageOf(order, page, size);
  return { rows: rows.flatMap((key) => items.get(key) ?? []), more };
}

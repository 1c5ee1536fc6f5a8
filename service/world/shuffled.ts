/**
 * Sorts a copy of the items by random keys, so the given list keeps its order.
 */
export function shuffled<List extends readonly unknown[]>(list: List): List {
  const order = list.map((item) => ({ item, at: Math.random() })).sort((one, other) => one.at - other.at);
  return order.map(({ item }) => item) as unknown as List;
}

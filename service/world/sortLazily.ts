const selectionSize = 200;

/** Sorts by worth, highest first; equal items keep their order. Sorts all only if the caller reads more than 200. */
export function* sortLazily<Item>(items: Iterable<Item>, worthOf: (item: Item) => number): Generator<Item> {
  const all = [...items];
  const first: Item[] = [];
  const worths: number[] = [];
  for (const item of all) {
    const worth = worthOf(item);
    if (worth <= (worths[selectionSize - 1] ?? Number.NEGATIVE_INFINITY)) continue;
    const place = worths.findLastIndex((other) => other >= worth) + 1;
    first.splice(place, 0, item);
    worths.splice(place, 0, worth);
    first.length = worths.length = Math.min(selectionSize, first.length);
  }
  yield* first;
  if (all.length > selectionSize) yield* all.sort((a, b) => worthOf(b) - worthOf(a)).slice(selectionSize);
}

/*
 * Weighs the service's stored map against a plain `Map` with the same records, and then times the
 * search for the highest ones. Memory is the growth of the heap between two forced garbage
 * collections. The filled map is used again for the timing, so the weighing has to come first.
 */
import { setFlagsFromString } from "node:v8";
import { runInNewContext } from "node:vm";
import { persistentMap } from "../service/world/kept";
import { sortLazily } from "../service/world/sortLazily";
import { type Figure, median } from "./figure";

interface Pair {
  from: number;
  to: number;
  total: number;
  recent: number;
  week: number;
}

const count = 100_000;
/**
 * As 7919 and 100,000 have no common factor, each total from 0 to 99,999 occurs exactly once, in
 * scattered order: record 1 has 7919, and record 13 has 2947. Neither way of sorting gets a list
 * that is already in order.
 */
const pair = (number: number): Pair => ({ from: number, to: number + 1, total: (number * 7919) % count, recent: 5, week: 9 });

setFlagsFromString("--expose-gc");
/**
 * The flag only affects contexts that are created after it is set, so `gc` is fetched from a new
 * one.
 */
const collect: () => void = runInNewContext("gc");

/** The memory of one record, in bytes. */
async function weigh(records: Map<number, Pair>) {
  // Clears what earlier work left behind. If it were collected during the filling, the growth
  // would look too small.
  collect();
  const before = process.memoryUsage().heapUsed;
  for (let number = 0; number < count; number++) {
    records.set(number, pair(number));
    if (number % 1000 === 0) await undefined; // lets the store forget which records have changed
  }
  collect();
  return (process.memoryUsage().heapUsed - before) / count;
}

/** The processor time of an action, in milliseconds. */
function work(act: () => unknown) {
  const times = Array.from({ length: 9 }, () => {
    const before = process.cpuUsage();
    act();
    // Given an earlier reading, `cpuUsage` returns the difference to it, in microseconds.
    const { user, system } = process.cpuUsage(before);
    return (user + system) / 1000;
  });
  return median(times);
}

/** The memory of the service's stored records, and the time to find the 100 highest. */
export default async (): Promise<Figure[]> => {
  const records = persistentMap<number, Pair>("weighed");
  const plain = new Map<number, Pair>();
  const bytes = await weigh(records);
  const plainBytes = await weigh(plain);
  const look = work(() => {
    const highest = sortLazily(records.values(), ({ total }) => total);
    // Takes only 100 values from the iterator, so the order of the remaining records is never
    // asked for.
    for (let place = 0; place < 100; place++) highest.next();
  });
  // Sorts a copy of all records in full, as the comparison for the figure above.
  const sort = work(() => [...records.values()].sort((a, b) => b.total - a.total));
  return [
    { name: "memory of a kept record", value: bytes, unit: "B", limit: 250, others: { "a plain one": plainBytes } },
    {
      name: `the highest 100 of ${count.toLocaleString("en")}`,
      value: look,
      unit: "ms",
      limit: 40,
      others: { "sorted all": sort },
    },
  ];
};

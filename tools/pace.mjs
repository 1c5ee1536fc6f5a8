/** What the piece of work below takes on the machine on which the limits were set. */
const usual = 5.5;

/** As a client and a service spend their time: many small records are made, sorted, written and read. */
function work() {
  const begin = performance.now();
  let seed = 1;
  const rows = Array.from({ length: 3000 }, (_, id) => {
    seed = (seed * 48_271) % 2_147_483_647;
    return { id, name: `人${seed % 9973}`, tags: [seed % 7, seed % 11] };
  });
  const byName = new Map();
  for (const row of JSON.parse(JSON.stringify(rows.toSorted((a, b) => (a.name < b.name ? -1 : 1)))))
    byName.set(row.name, (byName.get(row.name) ?? 0) + row.tags[0]);
  if (byName.size < 2000) throw new Error("The work was not done");
  return performance.now() - begin;
}

/** How many times longer than on that machine a processor takes here and now. */
export function pace() {
  const times = Array.from({ length: 100 }, work).sort((a, b) => a - b);
  return times[50] / usual;
}

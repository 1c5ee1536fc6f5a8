/** How long `work` takes on the machine for which the limits were set, in milliseconds. */
const usual = 5.5;

/** Does typical work of client and service (creates, sorts, writes and reads many small records), and measures it. */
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

/** How many times slower this machine is at the moment than the one for which the limits were set. */
export function slowdownFactor() {
  const times = Array.from({ length: 100 }, work).sort((a, b) => a - b);
  return times[50] / usual;
}

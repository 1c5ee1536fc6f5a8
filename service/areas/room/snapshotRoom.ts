import type { Room } from "./Room";

type Restore = () => void;

/** Notes the content of an object, and of all within. It is restored in place, because games and callers hold the objects. */
function remember(held: unknown, restores: Restore[]) {
  if (typeof held !== "object" || held === null || Object.isFrozen(held)) return;
  if (held instanceof Set || held instanceof Map) {
    const items = [...held];
    restores.push(() => {
      held.clear();
      for (const item of items) held instanceof Map ? held.set(...(item as [unknown, unknown])) : held.add(item);
    });
  } else if (Array.isArray(held)) {
    const items = [...held];
    restores.push(() => void held.splice(0, held.length, ...items));
    for (const item of items) remember(item, restores);
  } else {
    const fields = { ...held };
    restores.push(() => {
      for (const key of Object.keys(held)) if (!(key in fields)) delete (held as Record<string, unknown>)[key];
      Object.assign(held, fields);
    });
    for (const value of Object.values(fields)) remember(value, restores);
  }
}

/** Fields whose content is not recorded: accounts, connections, and what `changeRoom` never edits in place. */
const shallowFields = new Set(["owner", "visitors", "play", "lines", "cheers"]);

/** Returns a function that restores the room as it is now, except for its visitors: `visits.ts` restores those. */
export function snapshotRoom(room: Room): Restore {
  const fields = { call: undefined, table: undefined, rest: undefined, play: undefined, ...room };
  const restores: Restore[] = [];
  for (const [name, value] of Object.entries(room)) if (!shallowFields.has(name)) remember(value, restores);
  return () => {
    Object.assign(room, fields);
    for (const restore of restores) restore();
  };
}

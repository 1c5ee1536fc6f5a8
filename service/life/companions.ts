import { dispatch } from "../im/dispatch";
import { endTrials } from "../im/trials";
import { accounts } from "../world/accounts";
import { chance } from "../world/chance";
import { presence } from "../world/presence";
import { rooms } from "../world/rooms/rooms";
import { skills } from "../world/skills";
import { everyNow } from "./clock";

const luck = chance("dispatch");

/** Somebody in the room for orders looks for a companion. */
export function callCompanions(uids: readonly number[]) {
  const room = [...rooms.all.values()].find(({ config, closed }) => config.types === "order" && !closed);
  const bosses = [...(room?.visitors.values() ?? [])].filter(({ who }) => who.simulated);
  if (room && bosses.length && uids.length) dispatch(luck.of(bosses).who, room, luck.of([...skills.keys()]), uids);
}

everyNow(300_000, () => {
  const companions = [...accounts.all.values()].filter(
    ({ uid, role, simulated, resting }) => role === 3 && !simulated && !resting && presence.isOnline(uid),
  );
  callCompanions(companions.map(({ uid }) => uid));
});

everyNow(5000, endTrials);

import { publicApi, ReplyWithExtras } from "../../server/api";
import { stablePage } from "../../server/stablePage";
import type { Account } from "../../world/accounts";
import { seededRandom } from "../../world/seededRandom";
import { purposeOf, strangerRowOf, strangersTo } from "../companions/strangers";

/** The greatest distance of users in the list, in kilometres. */
const maxDistance = 50;

type Spot = [longitude: number, latitude: number];
/**
 * Users' last positions, rounded to about a kilometre: exact ones would allow others to find their home from several
 * distances.
 */
const spots = new Map<number, Spot>();
const roughly = (degrees: number) => Math.round(degrees * 100) / 100;

/** The distance to a user, in kilometres. Simulated users are always near. */
function distanceTo({ uid, simulated }: Account, [longitude, latitude]: Spot): number {
  if (simulated) return seededRandom(`near ${uid}`).int(1, 300) / 10;
  const [x, y] = spots.get(uid) ?? [Number.POSITIVE_INFINITY, 0];
  return Math.hypot((x - longitude) * Math.cos((latitude * Math.PI) / 180), y - latitude) * 111;
}

const nameOf = (distance: number) =>
  distance < 1 ? `${Math.max(1, Math.round(distance * 10)) * 100}m` : `${distance.toFixed(1)}km`;

publicApi("home/nearby", ({ me, device, form: { page, sex: wanted, longitude, latitude } }) => {
  const here: Spot = [longitude, latitude];
  if (me && here.some(Boolean)) spots.set(me.uid, [roughly(longitude), roughly(latitude)]);
  const people = strangersTo(me)
    .filter(({ sex }) => !wanted || sex === wanted)
    .map((who) => ({ who, distance: distanceTo(who, here) }))
    .filter(({ distance }) => distance <= maxDistance)
    .sort((a, b) => a.distance - b.distance || a.who.uid - b.who.uid);
  const { rows, more } = stablePage({ me, device }, "nearby", people, ({ who }) => who.uid, page, 20);
  const data = rows.map(({ who, distance }) => ({ ...strangerRowOf(who, me), ...purposeOf(who), position: nameOf(distance) }));
  return new ReplyWithExtras([{ data }], { more });
});

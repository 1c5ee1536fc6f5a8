import { voiceRules } from "../../voice/voice";
import { hasSeparateHostSeat, seatOf } from "./Room";
import { rooms } from "./rooms";

const visitorOf = (channel: string, uid: number) => rooms.all.get(Number(channel))?.visitors.get(uid);

/** Whether the token is the one that the visitor got when he joined this room. */
const admits = (token: string, channel: string, uid: number) => visitorOf(channel, uid)?.voiceToken === token.split(".")[0];

/** Listeners of a user at this moment, whatever his client assumes: all, nobody or some. */
export function voiceListenersOf(channel: string, uid: number, role: 1 | 2): boolean | ReadonlySet<number> {
  const room = rooms.all.get(Number(channel));
  if (!room || role !== 1 || !visitorOf(channel, uid)) return false;
  const seat = seatOf(room, uid);
  if (!seat) return hasSeparateHostSeat(room) && room.owner.uid === uid;
  return room.play?.hears?.(seat) ?? !seat.forbidden;
}

const hides = (channel: string, uid: number) => rooms.all.get(Number(channel))?.hidden.has(uid) ?? false;

voiceRules.push({ admits, hears: voiceListenersOf, hides });

import { Session } from "../../base/session/Session";
import type { ChatRoomData, RoomPosition } from "../room/session";

export type Receiver = Pick<RoomPosition, "uid" | "name" | "icon" | "position">;

/** The people who can get a gift: all on the seats except the user. An owner with a place of his own comes first. */
export function getGiftUsers({ positions, creator, isEightPosition }: ChatRoomData): Receiver[] {
  const owner = isEightPosition && creator ? [{ ...creator, position: -1 }] : [];
  const isOther = ({ uid }: Receiver, index: number, all: Receiver[]) =>
    uid > 0 && uid !== Session.uid && all.findIndex((one) => one.uid === uid) === index;
  return [...owner, ...positions].filter(isOther).map(({ uid, name, icon, position }) => ({ uid, name, icon, position }));
}

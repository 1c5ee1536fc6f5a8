import { Session } from "../../base/session/Session";
import type { ChatRoomData, RoomPosition } from "../room/session";

export type Receiver = Pick<RoomPosition, "uid" | "name" | "icon" | "position">;

/** Who can be given something: all on the seats but oneself, and before them the owner where he has a place apart. */
export function getGiftUsers({ positions, creator, isEightPosition }: ChatRoomData): Receiver[] {
  const owner = isEightPosition && creator ? [{ ...creator, position: -1 }] : [];
  const isOther = ({ uid }: Receiver, index: number, all: Receiver[]) =>
    uid > 0 && uid !== Session.uid && all.findIndex((one) => one.uid === uid) === index;
  return [...owner, ...positions].filter(isOther).map(({ uid, name, icon, position }) => ({ uid, name, icon, position }));
}

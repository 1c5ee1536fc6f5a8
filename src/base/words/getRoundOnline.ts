import type { RoomType } from "../../../wire/room";

/** How much each kind of room adds to its online count: for up to 4 users, for up to 100, and for more. */
const crowds: { [Type in RoomType]?: [few: number, some: number, many: number] } = {
  normal: [0, 73, 516],
  joy: [0, 36, 258],
  cp: [0, 36, 258],
  "cp-love": [0, 36, 258],
  radio: [200, 200, 819],
  "radio-defend": [200, 200, 819],
};

/** The online count that a room shows. */
export function getRoundOnline(onlineNum: number, real: number, types: RoomType | undefined): number {
  const [few, some, many] = (types && crowds[types]) ?? [0, 0, 0];
  return onlineNum + (onlineNum <= 4 ? few : onlineNum <= 100 ? some : many) + Math.trunc(real / 2000);
}

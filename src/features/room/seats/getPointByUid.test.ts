import { expect, test } from "vitest";
import type { ChatRoomData } from "../session/ChatRoomData";
import { getPointByUid, seatPictureRef } from "./getPointByUid";

const box = (x: number, y: number, width: number, offsetWidth = width) =>
  ({ offsetWidth, getBoundingClientRect: () => ({ x, y, width }) }) as HTMLElement;

test("gifts find a seat on a page that is moved and enlarged", () => {
  const positions = [{ uid: 1, position: 0 }, { uid: 9, position: 1 }, { uid: 8, position: 2 }]; // biome-ignore format: a row
  const room = { positions, isEightOwner: (uid: number) => uid === 1 } as unknown as ChatRoomData;
  const layer = box(300, 40, 780, 390);
  const leave = seatPictureRef(1)(box(500, 240, 120));
  seatPictureRef(-1)(box(620, 100, 132));
  seatPictureRef(2)(box(0, 0, 0)); // no size, because another page covers the room
  expect(getPointByUid(room, 9, layer)).toEqual({ x: 100, y: 100, size: 60 });
  expect(getPointByUid(room, 1, layer)).toEqual({ x: 160, y: 30, size: 66 });
  const aside = { x: 320, y: 50, size: 60 };
  expect([8, 7].map((uid) => getPointByUid(room, uid, layer))).toEqual([aside, aside]);
  leave?.();
  expect(getPointByUid(room, 9, layer)).toEqual(aside);
});

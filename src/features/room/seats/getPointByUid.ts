import type { ChatRoomData } from "../session/ChatRoomData";

/** The pictures that are drawn now, by the numbers of their seats. -1: the owner's place apart. */
const pictures = new Map<number, Element>();

/** The `ref` of a seat's picture. */
export const seatPictureRef = (position: number) => (picture: Element | null) => {
  if (!picture) return;
  pictures.set(position, picture);
  return () => {
    if (pictures.get(position) === picture) pictures.delete(position);
  };
};

/** Where gifts fly to or from for a user, in points of the layer. At the top right if he is not visible. */
export function getPointByUid(room: ChatRoomData, uid: number, layer: HTMLElement) {
  const isApart = room.isEightOwner(uid);
  const position = isApart ? -1 : room.positions.find((seat) => seat.uid === uid)?.position;
  const place = position === undefined ? undefined : seatPointOnLayer(position, layer);
  return place ?? { x: layer.offsetWidth - 70, y: 50, size: 60 };
}

/** Where a seat's picture is on a layer, or undefined if it is not drawn. */
export function seatPointOnLayer(position: number, layer: HTMLElement) {
  const box = pictures.get(position)?.getBoundingClientRect();
  if (!box?.width) return undefined;
  const frame = layer.getBoundingClientRect();
  const scale = frame.width / layer.offsetWidth;
  return { x: (box.x - frame.x) / scale, y: (box.y - frame.y) / scale, size: box.width / scale };
}

import type { ChatRoomData } from "../session/ChatRoomData";

/** The pictures that are drawn now, by their seats' numbers; the owner's place apart is -1. */
const pictures = new Map<number, Element>();

/** For the `ref` of a seat's picture. */
export const seatPictureRef = (position: number) => (picture: Element | null) => {
  if (!picture) return;
  pictures.set(position, picture);
  return () => {
    if (pictures.get(position) === picture) pictures.delete(position);
  };
};

/** Where gifts find somebody, in the points of the layer that they fly over. Who is not to be seen is up on the right. */
export function getPointByUid(room: ChatRoomData, uid: number, layer: HTMLElement) {
  const isApart = room.isEightOwner(uid);
  const position = isApart ? -1 : room.positions.find((seat) => seat.uid === uid)?.position;
  const place = position === undefined ? undefined : placeOnLayer(position, layer);
  return place ?? { x: layer.offsetWidth - 70, y: 50, size: 60 };
}

/** Where a seat's picture stands on a layer, if it is drawn. */
export function placeOnLayer(position: number, layer: HTMLElement) {
  const box = pictures.get(position)?.getBoundingClientRect();
  if (!box?.width) return undefined;
  const frame = layer.getBoundingClientRect();
  const scale = frame.width / layer.offsetWidth;
  return { x: (box.x - frame.x) / scale, y: (box.y - frame.y) / scale, size: box.width / scale };
}

import { getManager } from "../base/managers";
import { toInt } from "../base/read";
import { Session } from "../base/session/Session";
import { clearClipboard, readClipboard } from "../device/clipboard";

/** The room that a copied text names, 0 when the code is broken, undefined without one. Other codes are for others to read. */
export function roomInText(text: string): number | undefined {
  const place = /￥\/room\/([^￥]*)￥/.exec(text)?.[1];
  return place === undefined ? undefined : toInt(place.split("/").at(-1));
}

/** A code that a friend sent over another app leads into the friend's room, once. */
export async function followShareCode() {
  if (!Session.isLogined) return;
  const rid = roomInText(await readClipboard());
  if (rid === undefined) return;
  await clearClipboard();
  if (rid > 0) getManager("room").followRoomLink(rid);
}

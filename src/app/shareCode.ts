import { getManager } from "../base/managers";
import { toInt } from "../base/read";
import { Session } from "../base/session/Session";
import { clearClipboard, readClipboard } from "../device/clipboard";

/** The room number in a copied share code, or 0 if the code is broken. Undefined if the text contains no code for a room. */
export function roomInText(text: string): number | undefined {
  const place = /￥\/room\/([^￥]*)￥/.exec(text)?.[1];
  return place === undefined ? undefined : toInt(place.split("/").at(-1));
}

/** Opens the room of a share code in the clipboard, and clears it so that it works once. */
export async function followShareCode() {
  if (!Session.isLogined) return;
  const rid = roomInText(await readClipboard());
  if (rid === undefined) return;
  await clearClipboard();
  if (rid > 0) getManager("room").followRoomLink(rid);
}

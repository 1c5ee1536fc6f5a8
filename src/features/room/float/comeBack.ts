import { when } from "mobx";
import { lineGrace } from "../../../../wire/room";
import { clock } from "../../../base/clock";
import { fromJson, toInt, toMap } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { stack } from "../../../toolkit/stack";
import { ChatRoomData } from "../session/ChatRoomData";

const note = "quorin.room";

addEventListener("pagehide", () => {
  const { instance } = ChatRoomData;
  if (instance?.config) sessionStorage.setItem(note, JSON.stringify({ rid: instance.rid, uid: Session.uid, at: clock.now }));
});

/** A page that loads anew ends no visit: unless the room's own page is open again, or the youth mode closes the app, it goes on in the small window. */
export function comeBack() {
  const { rid, uid, at } = toMap(fromJson(sessionStorage.getItem(note) ?? ""));
  sessionStorage.removeItem(note);
  const isHis = Session.isLogined && uid === Session.uid;
  if (ChatRoomData.instance || stack.isShut || !isHis || !clock.isNear(toInt(at), lineGrace)) return;
  const room = ChatRoomData.enter(toInt(rid), { isBack: true });
  when(
    () => !room.loading,
    () => room.config || room.dispose(), // there is no page that could say why
    { signal: room.life },
  );
}

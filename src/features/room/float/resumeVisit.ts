import { reaction, when } from "mobx";
import { paymentGraceMs, reconnectGraceMs } from "../../../../wire/room";
import { clock } from "../../../base/clock";
import { fromJson, toInt, toObject } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { paymentAppVisit } from "../../../link/paymentAppVisit";
import { stack } from "../../../toolkit/stack";
import { ChatRoomData } from "../session/ChatRoomData";

const note = "quorin.room";

function keep() {
  const { rid, config, position } = ChatRoomData.instance ?? {};
  const facts = { rid, uid: Session.uid, at: clock.now, seat: position?.position ?? -1, pays: paymentAppVisit.isNow };
  if (config) sessionStorage.setItem(note, JSON.stringify(facts));
}

addEventListener("pagehide", () => paymentAppVisit.isNow || keep());
// stores the visit when a payment starts, because a phone that closes the page meanwhile sends no "pagehide"
reaction(
  () => paymentAppVisit.isNow,
  (pays) => (pays ? keep() : sessionStorage.removeItem(note)),
);

/**
 * Continues a visit after a reload, in the small window if the room's page is closed. Does nothing if youth mode blocks the app.
 */
export function resumeVisit() {
  const { rid, uid, at, seat, pays } = toObject(fromJson(sessionStorage.getItem(note) ?? ""));
  sessionStorage.removeItem(note);
  const isHis = Session.isLogined && uid === Session.uid;
  const isWithin = (ms: number) => clock.isNear(toInt(at), ms);
  if (stack.isShut || !isHis || !isWithin(pays === true ? paymentGraceMs : reconnectGraceMs)) return;
  const { instance } = ChatRoomData;
  const room = instance ?? ChatRoomData.enter(toInt(rid), { isBack: true });
  if (!isWithin(reconnectGraceMs) && room.rid === rid) void room.voice.sitAgain(toInt(seat));
  if (instance) return;
  when(
    () => !room.loading,
    () => room.config || room.dispose(), // no page is open that could show the error
    { signal: room.life },
  );
}

import { accounts, isSimulated } from "../../world/accounts";
import { everyNow } from "../../world/habits";
import { extraOf } from "../chat/answersLife";
import { mail } from "../chat/mail";
import { isFreeFor } from "./company";
import { openSeat } from "./Room";
import { rooms } from "./rooms";
import { animate, greet } from "./roomsLife";
import { enter } from "./visits";

/** The room that each simulated friend was asked into. */
const asked = new Map<number, number>();

mail.onSent(({ to, type, content }) => {
  const { type: kind, rid } = extraOf(content);
  if (type === "private" && kind === "invite_room" && isSimulated(to)) asked.set(to, Number(rid));
});

/** One after the other they come and bring some talk with them. */
everyNow(4000, () => {
  const [next] = asked;
  if (!next) return;
  const [uid, rid] = next;
  asked.delete(uid);
  const [room, who] = [rooms.all.get(rid), accounts.get(uid)];
  if (!room || !who || room.closed || room.password || !openSeat(room) || !isFreeFor(room, who)) return;
  animate(room, "chat");
  enter(room, who);
  greet(room, who);
});

import { randomUUID } from "node:crypto";
import { hasVisibleText } from "../../../wire/hasVisibleText";
import { rollEmote } from "../../../wire/randomEmotes";
import { roomEmotes } from "../../../wire/roomEmotes";
import { truncateText } from "../../../wire/truncateText";
import type { ClientSocket } from "../../server/ClientSocket";
import { roomSockets } from "../../server/clientSockets";
import { isContractOnly } from "../../server/plain";
import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { parseJsonObject } from "../../world/parseJsonObject";
import { Refusal } from "../../world/Refusal";
import { rateLimit } from "../../world/rateLimit";
import { badgesOf } from "./badgesOf";
import { isBanned } from "./bans";
import { drawInRoom, mayRead, submitRoomLine } from "./chat";
import { chatMessageOf, hasSeparateHostSeat, isCrowded, type Room, type StoredRoomLine, seatOf } from "./Room";
import { rooms } from "./rooms";
import { enterRoom, leaveRoom, noteLostConnection } from "./visits";

/** Close codes of a client whose user leaves. After other codes he keeps his seat for a while, as a reload sends 1001. */
const left = [1000, 1005];

/** The function that sends frames to a connection, for each one that has joined a room. */
const tells = new WeakMap<ClientSocket, (frame: Uint8Array) => void>();

roomSockets.on("joinChannel", (wire, { rid, token }) => {
  if (tells.has(wire)) throw new Refusal("你已经在房间里了"); // each connection joins once; clients open a new one to come back
  const me = roomSockets.logIn(wire, `${token}`);
  if (!me) throw new Refusal("登录已失效，请重新登录");
  const { socket } = wire;
  const room = rooms.find(Number(rid));
  const tell = (frame: Uint8Array) => wire.post(frame, isCrowded(room));
  const { voiceToken } = enterRoom(room, me, tell, () => socket.close(4003));
  tells.set(wire, tell);
  socket.on("close", (code) => {
    if (rooms.of(me.uid)?.visitors.get(me.uid)?.tell !== tell) return; // the user has reconnected meanwhile
    if (left.includes(code)) leaveRoom(me.uid);
    else noteLostConnection(me.uid, tell);
  });
  return isContractOnly ? `${voiceToken}.${randomUUID()}` : voiceToken; // simulates services that return a new token for each request
});

/** The user of a connection and his room. Refuses connections that have not joined one. */
function speaker(wire: ClientSocket) {
  const { me } = wire;
  const room = me && rooms.of(me.uid);
  if (!room || room.visitors.get(me.uid)?.tell !== tells.get(wire)) throw new Refusal("请先进入房间");
  return { me, room };
}

/** The place on the page where an emote plays: 1 is the host's separate place, 2 the first seat. 0: the sender has no place. */
function emotePlace(room: Room, uid: number) {
  const seat = seatOf(room, uid);
  if (seat) return seat.position + 2;
  return hasSeparateHostSeat(room) && room.owner.uid === uid ? 1 : 0;
}

/**
 * Builds an emote's message with a random result. A result in the requested name, as in `coin_new_1`, is ignored, or else the
 * sender could always win.
 */
function emoteOf(room: Room, { uid }: Account, asked: unknown) {
  const key = typeof asked === "string" ? asked.replace(/_\d+$/, "") : "";
  const emote = roomEmotes.find((one) => one.key === key);
  if (!emote) return undefined;
  const place = { emote_sender: uid, emote_position: emotePlace(room, uid) };
  const extra = { emote: key, ...place, emote_data: rollEmote(key), duration: emote.duration, now: Math.floor(now() / 1000) };
  return { name: emote.name, extra };
}

/** Parses the additional fields of a message. Invalid ones count as empty. */
function parse(extra: unknown): Record<string, unknown> {
  try {
    return parseJsonObject(typeof extra === "string" ? extra : JSON.stringify(extra ?? {}));
  } catch {
    return {};
  }
}

const lines = rateLimit(20, 10_000, "发言太快了，休息一下吧");

/** Limits the strokes of a drawing, because each one sends the whole drawing again. */
const drawings = rateLimit(60, 10_000, "画得太快了，休息一下吧");

/** Sends a chat message. The service sets its badges and type, so that the sender cannot pose as somebody else. */
roomSockets.on("sendMessage", (wire, { content, extra }) => {
  const { me, room } = speaker(wire);
  lines.take(me.uid);
  if (JSON.stringify(extra ?? "").length > 2000) throw new Refusal("消息内容过长");
  const { type: _, emote: asked, emote_sender: __, emote_position: ___, ...own } = parse(extra);
  const emote = emoteOf(room, me, asked);
  const text = emote?.name ?? (typeof content === "string" ? truncateText(content, 500) : "");
  if (!hasVisibleText(text)) throw new Refusal("不能发送空消息");
  if (!room.config.display_message && !emote) throw new Refusal("公屏已关闭");
  const badges = {
    vip: me.vip,
    ...badgesOf(room, me),
    position: seatOf(room, me.uid)?.position ?? -1,
  };
  submitRoomLine(room, me, text, { ...(emote?.extra ?? own), ...badges });
});

roomSockets.on("sendImage", (wire, { extra }) => {
  const { me, room } = speaker(wire);
  drawings.take(me.uid);
  drawInRoom(room, me, parse(extra).image);
});

/** Returns the latest chat messages, except those of banned users. */
roomSockets.on("getHistoryMessages", (wire) => {
  const { me, room } = speaker(wire);
  const isWelcome = ({ user }: StoredRoomLine) => !user || !isBanned(room.config.rid, Number(user.id));
  return room.lines.filter((line) => isWelcome(line) && mayRead(me.uid, line)).map((line) => JSON.stringify(chatMessageOf(line)));
});

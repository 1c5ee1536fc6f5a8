import type { Notice } from "../../../wire/notices";
import { api, ReplyWithExtras } from "../../server/api";
import { registerCommand } from "../../server/control";
import { accountRelations } from "../../world/accountRelations";
import { accounts } from "../../world/accounts";
import { cleanUserText } from "../../world/cleanUserText";
import { presence } from "../../world/presence";
import { registerSendableExtra } from "../chat/kinds";
import { changeRoom } from "./changeRoom";
import { checkRevealsNoSecret } from "./checkRevealsNoSecret";
import { gameIdOf, setGameId } from "./gameIds";
import { shutRoom } from "./manage";
import { logManagerAction } from "./managerLog";
import { announceInAllRooms } from "./notices";
import { categoriesOf, createOwnRoom, legacyOwnRoomStateOf, opensAsNewRoom, ownRooms, roomTagOf, setUpOwnRoom } from "./own";
import { hasRoomPurview, seatOf } from "./Room";
import { rooms } from "./rooms";
import { roomTitles } from "./roomTitles";

declare module "../../server/control" {
  interface Commands {
    /** Closes a room on behalf of the service's operator. */
    shut(args: { rid: number }): void;
    /** Announces an event of one room in all rooms. */
    notice(args: { uid: number; rid: number; to?: number } & Partial<Notice> & Pick<Notice, "type">): void;
  }
}

registerCommand("shut", ({ rid }) => shutRoom(rooms.find(rid), "house"));
registerCommand("notice", ({ uid, rid, to = 0, ...facts }) => {
  const who = accounts.get(uid);
  if (who) announceInAllRooms(rooms.find(rid), who, facts, accounts.get(to));
});

api("room/hasPurviewV2", ({ me }) => new ReplyWithExtras(ownRooms(me), { isVerify: me.idcard > 2 }));
api("room/hasPurview", ({ me }) => {
  const { state, rid } = legacyOwnRoomStateOf(me);
  return new ReplyWithExtras(state, { rid });
});
api("room/getCreateTags", ({ form }) => roomTitles.offered.get(form.type) ?? []);
api("room/new", ({ me, form }) => createOwnRoom(me, form).config.rid);

api("room/info", ({ me, form }) => {
  const room = rooms.findFor(me.uid, form.rid);
  const { property, prefix, name, type, icon, close_box, reception, paier } = room.config;
  const isNew = opensAsNewRoom(room);
  const password = hasRoomPurview(room, me.uid, "admin") && !isNew ? room.password : "";
  const description = isNew ? "" : room.description;
  const info = {
    property,
    prefix,
    name,
    type,
    icon,
    close_box,
    reception,
    paier,
    description,
    password,
    mode: room.play?.mode || 1,
  };
  return new ReplyWithExtras(info, { types: categoriesOf(room) });
});

api("room/create", ({ me, form: { rid, m, ...wishes } }) => {
  const room = rooms.find(rid);
  const known = [room.config.name, room.config.prefix, room.description];
  const { name = "", prefix = "", description = "" } = wishes;
  checkRevealsNoSecret(me, [name, prefix, description].filter((text) => text && !known.includes(text)).join(" "));
  setUpOwnRoom(room, me, wishes);
  logManagerAction(room, me, "修改了房间资料");
  if (m && m !== room.play?.mode) room.play?.chooseMode?.(m);
});

/** Accepts an invitation only with its real sender, and with the room's real name and picture. */
registerSendableExtra("invite_room", ({ from, rid, name, icon, prefix, tagName }, uid) => {
  const room = rooms.all.get(Number(rid));
  const isTrue = room?.config.name === name && room?.config.icon === icon;
  return from === uid && !!room && isTrue && room.config.prefix === prefix && roomTagOf(room) === tagName;
});

api("room/getFriends", ({ me, form }) => {
  const room = rooms.findFor(me.uid, form.rid);
  const friends = accountRelations.friends(me.uid).flatMap((uid) => accounts.get(uid) ?? []);
  const rows = friends.map(({ uid, name, icon, title }) => ({ uid, name, icon, title, online: Number(presence.isOnline(uid)) }));
  const { rid, name, prefix, icon } = room.config;
  return new ReplyWithExtras(rows, { room: { rid, name, prefix, icon, tagValue: roomTagOf(room) } });
});

api("account/getgameid", ({ me, form }) => gameIdOf(me.uid, form.type));

api("account/setgameid", ({ me, form: { type, game_id, game_zone } }) => {
  checkRevealsNoSecret(me, `${game_id}${game_zone}`);
  setGameId(me.uid, type, { game_id: cleanUserText(game_id), game_zone });
  const room = rooms.of(me.uid);
  const seat = room && seatOf(room, me.uid);
  const { game_id: gameId, game_zone: gameZone } = gameIdOf(me.uid, room?.config.type ?? "");
  if (room && seat) changeRoom(room, () => void Object.assign(seat, { gameId, gameZone }));
});

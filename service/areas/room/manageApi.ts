import { type Flag, type RoomConfig, type RoomSettingName, roomBackgrounds } from "../../../wire/room";
import { api } from "../../server/api";
import { changeRoom, type RoomEdit } from "./changeRoom";
import { countdownEnd } from "./countdownEnd";
import { kickout, liftBan, setManager } from "./manage";
import { logManagerAction } from "./managerLog";
import { rooms } from "./rooms";
import { endQueue, updateHostSeat } from "./seats";

const flag = (value: string): Flag => (value === "1" ? 1 : 0);

const settings: Record<RoomSettingName, (value: string) => Partial<RoomConfig>> = {
  counter: (value) => ({ counter: countdownEnd(Number(value) || 0) }),
  package: (value) => ({ package: value === "1" ? 1 : value === "2" ? 2 : 0 }),
  background: (value) => ({ background: roomBackgrounds.find((theme) => theme === value) ?? "normal" }),
  // "1" turns a switch on: `nine` then gives the host a separate place, `mode` lets users take seats without a queue.
  nine: (value) => ({ nine: value === "1" ? 0 : 1 }),
  mode: (value) => ({ mode: value === "1" ? "auto" : "lock" }),
  display_rank: (value) => ({ display_rank: flag(value) }),
  reception: (value) => ({ reception: flag(value) }),
  paier: (value) => ({ paier: flag(value) }),
};

api("room/setting", ({ me, form: { rid, type, value } }) => {
  const room = rooms.find(rid);
  const edit: RoomEdit = () => {
    Object.assign(room.config, settings[type](value));
    if (type === "package" && !room.config.package) for (const seat of room.list) seat.package = 0;
    if (type === "nine") updateHostSeat(room);
    if (type !== "mode") return undefined;
    if (room.config.mode === "auto") endQueue(room);
    else room.call = undefined; // ends the call for players, who would have to queue for a seat
    return undefined;
  };
  changeRoom(room, edit, me, type === "package" ? "superadmin" : "admin");
  logManagerAction(room, me, "修改了房间设置");
});

api("room/displayMessage", ({ me, form: { rid, display } }) => {
  const room = rooms.find(rid);
  changeRoom(room, () => void (room.config.display_message = display ? 1 : 0), me, "admin");
  logManagerAction(room, me, display ? "打开了公屏" : "关闭了公屏");
});

api("room/setAdmin", ({ me, form: { rid, uid, op, admin } }) =>
  setManager(rooms.find(rid), me, uid, op === "remove" ? undefined : admin ? "superadmin" : "admin"),
);

api("room/kickout", ({ me, form: { rid, uid, time } }) => kickout(rooms.find(rid), me, uid, time));

api("room/unforbidden", ({ me, form: { rid, to } }) => liftBan(rooms.find(rid), me, to));

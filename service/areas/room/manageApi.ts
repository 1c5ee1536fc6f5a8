import type { Flag, RoomConfig } from "../../../wire/room";
import { api } from "../../server/api";
import { Refusal } from "../../world/Refusal";
import { noteAct } from "./acts";
import { change, type Edit } from "./change";
import { endOf } from "./endOf";
import { kickout, pardon, setManager } from "./manage";
import { themes } from "./Room";
import { rooms } from "./rooms";
import { placeHost } from "./seats";

const flag = (value: string): Flag => (value === "1" ? 1 : 0);

const settings = new Map<string | undefined, (value: string) => Partial<RoomConfig>>([
  ["counter", (value) => ({ counter: endOf(Number(value) || 0) })],
  ["package", (value) => ({ package: value === "1" ? 1 : value === "2" ? 2 : 0 })],
  ["background", (value) => ({ background: themes.find((theme) => theme === value) ?? "normal" })],
  // the switches say what is shown: the host's place, free seats, …
  ["nine", (value) => ({ nine: value === "1" ? 0 : 1 })],
  ["mode", (value) => ({ mode: value === "1" ? "auto" : "lock" })],
  ["display_rank", (value) => ({ display_rank: flag(value) })],
  ["reception", (value) => ({ reception: flag(value) })],
  ["paier", (value) => ({ paier: flag(value) })],
]);

api("room/setting", ({ me, form }) => {
  const room = rooms.find(form.rid);
  const setting = settings.get(form.type);
  if (!setting) throw new Refusal("不支持的设置");
  const value = setting(form.value ?? "");
  const edit: Edit = () => {
    if (value.package === 0) for (const seat of room.list) seat.package = 0;
    Object.assign(room.config, value);
    if ("nine" in value) placeHost(room);
  };
  change(room, edit, me, form.type === "package" ? "superadmin" : "admin");
  noteAct(room, me, "修改了房间设置");
});

api("room/displayMessage", ({ me, form }) => {
  const room = rooms.find(form.rid);
  const shown = flag(form.display ?? "");
  change(room, () => void (room.config.display_message = shown), me, "admin");
  noteAct(room, me, shown ? "打开了公屏" : "关闭了公屏");
});

api("room/setAdmin", ({ me, form }) => {
  const rank = form.admin === "1" ? "superadmin" : "admin";
  setManager(rooms.find(form.rid), me, Number(form.uid), form.op === "add" ? rank : undefined);
});

api("room/kickout", ({ me, form }) => kickout(rooms.find(form.rid), me, Number(form.uid), Number(form.time) || 600));

api("room/unforbidden", ({ me, form }) => pardon(rooms.find(form.rid), me, Number(form.to)));

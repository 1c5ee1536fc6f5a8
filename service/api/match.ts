import type { MatchOption } from "../../wire/home";
import { api, Refusal } from "../server/api";
import { appWires } from "../server/push";
import { after } from "../world/clock";
import { change, type Edit } from "../world/rooms/change";
import { openSeat } from "../world/rooms/Room";
import { rooms } from "../world/rooms/rooms";
import { games, isOpen } from "../world/teams";

const areas = ["微信区", "QQ区"];
const preferences = ["随缘开黑", "高手上分", "声音好听", "带带萌新"];

api("match/option", (): MatchOption[] =>
  [...games.values()].flatMap(({ name, category }) => {
    if (!category) return [];
    return {
      top_category: { id: category, top_category_name: name },
      sub_category: areas.map((area, index) => ({ id: `${category}${index}`, sub_category_name: area })),
      third_category: preferences.map((wish, index) => ({ id: `${category}${index}`, third_category_name: wish })),
      need: [1, 2, 3, 4],
    };
  }),
);

/** Who has said whom he looks for, in which game; and how to call off the search of each who waits. */
const known = new Set<string>();
const searches = new Map<number, () => void>();

/** A room of the game that lets anybody in and has a seat for him. */
const findRoom = (type: string) =>
  [...rooms.all.values()].find((room) => room.config.type === type && isOpen(room) && openSeat(room));

api("match/match", ({ me, form }) => {
  const [type] = [...games].find(([, { category }]) => category && category === form.top_category) ?? [];
  if (!type) throw new Refusal("这个游戏暂不支持匹配");
  if (searches.has(me.uid)) throw new Refusal("正在匹配中", { error: "matching" });
  const wish = `${me.uid} ${type}`;
  if (form.sub_category && form.third_category) known.add(wish);
  else if (!known.has(wish) || form.is_modify === "1") throw new Refusal("请先选择匹配条件", { error: "game.require" });

  const search = (ms: number, act: () => void) => searches.set(me.uid, after(ms, act));
  search(2500, () => {
    appWires.push(me.uid, "match.user.count", { count: findRoom(type)?.visitors.size ?? 0 });
    search(2500, () => {
      searches.delete(me.uid);
      const room = findRoom(type);
      if (room) appWires.push(me.uid, "match.succ", { rid: `${room.config.rid}` });
      else appWires.push(me.uid, "match.fail", {});
    });
  });
  return { wait: 15 };
});

/** Ends a person's search, or with a room its call for players. */
api("match/stop", ({ me, form }) => {
  if (form.rid) return change(rooms.find(form.rid), () => void (rooms.find(form.rid).recruits = false), me, "admin");
  searches.get(me.uid)?.();
  searches.delete(me.uid);
});

api("match/call", ({ me, form }) => {
  const room = rooms.find(form.rid);
  if (room.config.mode === "lock" && form.mode !== "auto") throw new Refusal("", { error: "mode" });
  const edit: Edit = () => {
    room.config.mode = "auto";
    room.recruits = true;
  };
  change(room, edit, me, "admin");
});

/** What seated players do with their phones. We match by the seats alone. */
api("match/report", () => {});

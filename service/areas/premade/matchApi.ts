import type { MatchOption } from "../../../wire/premade";
import { api } from "../../server/api";
import { now } from "../../world/clock";
import { Refusal } from "../../world/Refusal";
import { isBanned } from "../room/bans";
import { displayedOnlineCount, freeSeats, type Room, seatOf } from "../room/Room";
import { rooms } from "../room/rooms";
import { suggestedRooms } from "../room/suggestedRooms";
import { matchmaking } from "./matchmaking";
import { matchPreferencesOf, optionsFor, saveMatchPreferences } from "./matchPreferences";
import { startRecruiting, stopRecruiting } from "./recruiting";
import { isOpenRoom, landscapeUsers, matchCategoryOf, teamGames } from "./teams";

/** The games for which players are matched, the room's own first. In a room `need` goes up to its number of free seats. */
api("match/option", ({ me, form }): MatchOption[] => {
  const room = form.rid ? rooms.findFor(me.uid, form.rid) : undefined;
  const maxPlayers = room ? freeSeats(room).length : 4;
  const options = [...teamGames].flatMap(([type, { name, category }]) => {
    if (!category) return [];
    const need = Array.from({ length: maxPlayers }, (_, index) => index + 1);
    return { type, option: { top_category: { id: category, top_category_name: name }, ...optionsFor(category), need } };
  });
  const isOwn = ({ type }: { type: string }) => Number(type === room?.config.type);
  return options.sort((one, other) => isOwn(other) - isOwn(one)).map(({ option }) => option);
});

/** After this many seconds the client offers games that others play. */
const wait = 15;

api("match/match", ({ me, form }) => {
  const { top_category: category, is_modify } = form;
  const [type] = [...teamGames].find(([, game]) => game.category && game.category === category) ?? [];
  if (!type) throw new Refusal("这个游戏暂不支持匹配");
  const wish = saveMatchPreferences(me, category, form);
  const search = matchmaking.of(me.uid);
  if (search?.type === type && !wish && !is_modify) {
    matchmaking.ask(search);
    const left = Math.ceil(wait - (now() - search.since) / 1000);
    throw new Refusal("正在匹配中", { error: "matching", data: { wait: Math.max(0, left) } });
  }
  matchmaking.stop(me.uid);
  const wanted = wish ?? (is_modify ? undefined : matchPreferencesOf(me, category));
  if (!wanted) throw new Refusal("请先选择匹配条件", { error: "game.require" });
  matchmaking.start(me, type, wanted);
  return { wait };
});

/** Ends the user's search, or with a room its call for players. */
api("match/stop", ({ me, form }) => {
  if (form.rid) stopRecruiting(rooms.find(form.rid), me);
  else matchmaking.stop(me.uid);
});

api("match/call", ({ me, form }) => {
  const room = rooms.find(form.rid);
  const category = matchCategoryOf(room);
  if (!category) throw new Refusal("这个房间暂不支持征召");
  const wish = saveMatchPreferences(me, category, form) ?? { areas: [], preferences: [] };
  startRecruiting(room, me, { wish, need: form.need ?? 0, opensSeats: form.mode === "auto" });
});

/** Stores whether a seated player holds his phone in landscape, which means that he plays. */
api("match/report", ({ me, form }) => {
  if (!seatOf(rooms.find(form.rid), me.uid)) throw new Refusal("你不在麦上");
  if (form.play_state) landscapeUsers.add(me.uid);
  else landscapeUsers.delete(me.uid);
});

api("room/idlegameroom", ({ me }) => {
  const isFree = (one: Room) =>
    matchCategoryOf(one) && isOpenRoom(one) && matchmaking.freeIn(one) > 0 && !isBanned(one.config.rid, me.uid);
  const [room] = suggestedRooms(me.uid, [...rooms.all.values()].filter(isFree), displayedOnlineCount);
  if (!room) throw new Refusal("开黑厅都坐满了，稍后再来看看");
  return { rid: `${room.config.rid}` };
});

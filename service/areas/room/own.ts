import { hasVisibleText } from "../../../wire/hasVisibleText";
import type { LegacyOwnRoomState, OwnRoom, RoomCategory } from "../../../wire/ownRooms";
import type { RequestFields } from "../../../wire/requestSchema";
import { isUserRoomGame, type OwnRoomCategory, ownRoomCategories, roomKinds, type UserRoomGame } from "../../../wire/roomKinds";
import { countCharacters } from "../../../wire/truncateText";
import { accountRelations } from "../../world/accountRelations";
import type { Account } from "../../world/accounts";
import { cleanUserText } from "../../world/cleanUserText";
import { checkNameUnofficial } from "../../world/names";
import { Refusal } from "../../world/Refusal";
import { isRegisteredGame, startRoomGame } from "./activeGames";
import { changeRoom, requirePurview } from "./changeRoom";
import { sayRuleInRoom } from "./chat";
import { mustSit, type Room, seatOf, visibleVisitors } from "./Room";
import { rooms } from "./rooms";
import { seatAudience } from "./seats";
import { leaveRoom } from "./visits";

type Tag = Omit<RoomCategory, "val">;
const { chook, king, wolf, auto, cp } = roomKinds;
const tags: Record<Exclude<OwnRoomCategory, UserRoomGame>, Tag> = {
  chook: { label: "吃鸡", color: chook.color },
  king: { label: "王者", color: king.color },
  game: { label: "游戏", color: wolf.color },
  chat: { label: "聊天", color: auto.color },
  friends: { label: "处对象", color: cp.color },
};
const tagOf = (category: OwnRoomCategory): Tag => {
  if (!isUserRoomGame(category)) return tags[category];
  const { name, color } = roomKinds[category];
  return { label: name, color };
};
const personal = ownRoomCategories.map((val) => ({ val, ...tagOf(val) }));
/** Categories of personal rooms. Games are included once they are registered. */
const offered = () => personal.filter(({ val }) => !isUserRoomGame(val) || isRegisteredGame(val));
const business = [
  { val: "bill", label: "点单", color: "#2DADFF" },
  { val: "music", label: "点唱", color: "#FF218F" },
  { val: "small-game", label: "小游戏", color: "#612BFB" },
  { val: "black", label: "开黑", color: "#FC3F48" },
  { val: "chook", label: "吃鸡", color: "#FF218F" },
  { val: "radio", label: "电台", color: "#FF699A" },
  { val: "friend", label: "交友", color: "#FF699A" },
  { val: "mic-online", label: "处连麦", color: "#FF699A" },
  { val: "game", label: "游戏", color: "#612BFB" },
  { val: "question", label: "提问", color: "#5ECF63" },
];

const categoryOf = ({ config: { type } }: Room) => [...personal, ...business].find(({ val }) => val === type);

/** The categories that a room may choose from. Its current one is always included. */
export function categoriesOf(room: Room): RoomCategory[] {
  const { property, type } = room.config;
  const known = property === "business" ? business : offered();
  const own = categoryOf(room);
  return !own || known.some(({ val }) => val === type) ? known : [...known, own];
}

export const roomTagOf = (room: Room) => categoryOf(room)?.label ?? "聊天";

const roomOf = ({ uid }: Account, display?: OwnRoom["display"]) =>
  [...rooms.all.values()].find(({ owner, config }) => owner.uid === uid && (!display || config.property === display));

const stateOf = ({ closed }: Room) => (closed === "house" ? 2 : closed === "new" ? -1 : closed ? 1 : 0);
const labels = { private: "个人房", vip: "个人房", fleet: "家族房", business: "合作房" };

/** Whether the older rules for own rooms apply: only to suspended companions. */
const hasOlderRules = ({ role }: Account) => role === 2;

/** The user's own rooms. A personal one is offered even if he has none, other kinds only if he has them. */
export function ownRooms(me: Account): OwnRoom[] {
  if (hasOlderRules(me)) return [];
  const mayBe = me.title && !roomOf(me, "private") ? "vip" : "private";
  return (["private", "vip", "fleet", "business"] as const).flatMap((display) => {
    const room = roomOf(me, display);
    if (!room) return display === mayBe ? { display, label: labels[display], rid: 0, deleted: 0 } : [];
    return { display, label: labels[display], rid: room.config.rid, deleted: stateOf(room) };
  });
}

/** A user's rights to his only room under the older rules. */
export function legacyOwnRoomStateOf(me: Account): { state: LegacyOwnRoomState; rid: number } {
  const room = roomOf(me);
  if (!room) return { state: me.title ? "new" : "waitForAdmin", rid: 0 };
  const { closed, config } = room;
  if (closed === "house") return { state: "closeByAdmin", rid: config.rid };
  if (config.property === "vip" && !me.title) return { state: "closedByTitle", rid: config.rid };
  return { state: closed === "new" ? "create" : closed ? "closedBySelf" : "modify", rid: config.rid };
}

const grounds: Record<string, string> = { king: "king", chook: "pk", game: "joy", friends: "friend" };

const looksOf = (type: string) => ({
  type,
  types: "auto" as const,
  background: isUserRoomGame(type) ? type : (grounds[type] ?? "normal"),
});

/** Creates a user's own room. Under the older rules it stays closed until he has set it up. */
export function createOwnRoom(me: Account, { display, type = "", subject = "" }: RequestFields["room/new"]): Room {
  if (!display) {
    if (!hasOlderRules(me) || legacyOwnRoomStateOf(me).state !== "new")
      throw new Refusal("购买爵位或者通过官方考核才能创建聊天室");
    const room = rooms.create(me, { property: "business", type: business[0]?.val ?? "" });
    changeRoom(room, () => void (room.closed = "new"));
    return room;
  }
  if (hasOlderRules(me)) throw new Refusal("这个不太可能");
  if (me.idcard < 3) throw new Refusal("创建房间需要进行身份认证");
  if (!me.title && accountRelations.friends(me.uid).length < 3) throw new Refusal("仅支持有3个以上好友的用户开启房间哦");
  const own = roomOf(me, "private");
  // the client repeats its request after a lost response, when the room already exists
  if (own && !own.closed && own.config.name === subject && own.config.type === type) return own;
  if (own) throw new Refusal("你已经有一个房间了");
  checkTitle(subject);
  if (!offered().some(({ val }) => val === type)) throw new Refusal("不支持的房间类型");
  return rooms.create(me, { ...looksOf(type), name: subject, property: "private" });
}

function checkTitle(title: string) {
  if (!hasVisibleText(title)) throw new Refusal("请设置一个房间标题");
  if (countCharacters(title) > 100) throw new Refusal("房间标题太长了");
  checkNameUnofficial(title);
}

/** Whether opening the room again makes it a new one, with nothing left of the one that its owner closed. */
export const opensAsNewRoom = ({ closed, config }: Room) => closed === "owner" && /^(private|vip)$/.test(config.property);

/** The longest description that a room may have, in characters. */
const maxNoticeLength = 1000;

/** Changes a room's settings. Missing ones stay as they are, and a room that its owner had closed opens. */
export function setUpOwnRoom(room: Room, by: Account, wishes: Omit<RequestFields["room/create"], "rid">) {
  const isNew = opensAsNewRoom(room);
  const { config } = room;
  const { password, description } = isNew ? { password: "", description: "" } : room;
  const wish = { ...config, description, password, ...wishes };
  const hasOtherType = wish.type !== config.type;
  if (room.closed === "house") throw new Refusal("你的聊天室已经被关闭，请联系在线客服解决");
  if (wish.name !== config.name) checkTitle(wish.name);
  if (countCharacters(wish.description) > maxNoticeLength) throw new Refusal(`公告最多${maxNoticeLength}个字`);
  if (hasOtherType && !categoriesOf(room).some(({ val }) => val === wish.type)) throw new Refusal("不支持的房间类型");
  if (wish.password && wish.password.length !== 4) throw new Refusal("需要给房间设置一个4位密码");
  if (wish.password && !password && visibleVisitors(room).length > 10) throw new Refusal("该房间人数较多，无法锁房");
  if (wish.prefix !== config.prefix && !/^[a-z][a-z\d-]{1,3}$/i.test(wish.prefix))
    throw new Refusal("房间名需为2-4个字母、数字或-，以字母开头");
  const plays = room.play?.isRunning && (room.game === "under" || room.game === "wolf");
  if (hasOtherType && plays) throw new Refusal("游戏过程中不能修改房间类型");
  if (isNew) {
    requirePurview(room, by, "createor");
    rooms.renew(room, { ...looksOf(wish.type), name: wish.name, property: config.property });
  }
  const edit = () => {
    const { name, type, prefix } = wish;
    const isOn = (value: unknown) => (Number(value) ? 1 : 0);
    const switches = { reception: isOn(wish.reception), paier: isOn(wish.paier), close_box: isOn(wish.close_box) } as const;
    Object.assign(room.config, { name, type, prefix, ...switches });
    room.description = cleanUserText(wish.description, maxNoticeLength);
    // present visitors need no new password to come back
    if (wish.password !== password) room.admitted = new Set(room.visitors.keys());
    room.password = wish.password;
    if (room.password) room.call = undefined; // ends the call for players, who would not know the password
    room.closed = false;
    return hasOtherType ? { op: "sync" as const, uid: [...room.visitors.keys()] } : undefined;
  };
  changeRoom(room, edit, by, room.closed ? "superadmin" : "admin");
  if (hasOtherType) changeGame(room);
}

/** Replaces the room's game. If one is running, tells its players that it has ended and does not count. */
function changeGame(room: Room) {
  const isBrokenOff = room.play?.isRunning;
  // in one change, because clients leave at the first state without a seat
  startRoomGame(room, room.config.type, () => seatAudience(room));
  // removes simulated people without a seat, as they have no client that leaves
  for (const [uid, { who }] of [...room.visitors]) if (who.simulated && mustSit(room, uid) && !seatOf(room, uid)) leaveRoom(uid);
  if (!isBrokenOff) return;
  const message = `房间改成了“${roomTagOf(room)}”，游戏已结束，本局不计分`;
  changeRoom(room, () => ({ op: "toast", uid: "all", message }));
  sayRuleInRoom(room, message);
}

import { action, runInAction } from "mobx";
import type { UntrustedFields } from "../../../../wire/replies";
import { isGoddessSeat, type RoomOperation, type RoomUpdate } from "../../../../wire/room";
import { toInt, toObject, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import { CpMatchResultor } from "../match/CpMatchResultor";
import { R } from "../R";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomPushEvents } from "../session/events";
import { isGameReady, loadGameChunk } from "../session/games";
import { nameOfGame } from "../session/records";
import { dropInvalidFields } from "./dropInvalidFields";

type Data = Record<string, unknown>;

/** Handles an event that the service pushes to everyone in the room. */
export function handleRoomEvent(room: ChatRoomData, name: string, data: Data) {
  if (name === "room.refersh") refresh(room, data as UntrustedFields<RoomUpdate>);
  else if (name === "Room.Online") countOnline(room, data);
  else room.events.emit(`Action.${name}` as keyof RoomPushEvents, data as never); // an unknown event has no listeners
}

const countOnline = action((room: ChatRoomData, { num, people }: Data) => {
  room.online = toInt(num, room.online);
  room.people = people === undefined ? undefined : toInt(people);
});

/** Applies the room's new state and handles its operation. Ignores a state older than the known one. */
function refresh(room: ChatRoomData, message: UntrustedFields<RoomUpdate>) {
  const { config, position } = room;
  const version = toObject(message.config).version;
  if (!config || version === undefined || toInt(version) < config.version || room.life.aborted) return;
  const game = nameOfGame(message.config);
  if (!isGameReady(game)) {
    // later states also wait for the game's code, so the order is kept; if it fails to load, the page offers a retry
    const goOn = () => refresh(room, message);
    return void loadGameChunk(game).then(goOn, () => room.loadConfig());
  }
  const options = toObject(message._options as unknown);
  const op = toText(options.op) as RoomOperation["op"]; // an unknown operation does nothing below
  if (op === "kickout" && toInt(options.uid) === Session.uid) return room.dispose(R.string("room_u_be_kickout"));
  if (op === "close") return room.dispose(R.string("room_cur_room_was_closed"));

  const before = { love: config.cpLoveState, seat: position?.position ?? -1 };
  const { _options, ...state } = message;
  runInAction(() => room.applyState(dropInvalidFields(state)));

  if (before.love === "reward" && config.cpLoveState === "switch") askToChoose(room);
  operate(room, op, options);
  if (before.seat === bossSeat && !room.isMic) leaveBossSeat(room); // last, so that no other toast replaces the one shown here
  room.voice.follow();
}

/** Asks the user, if he has a seat, to choose a partner in a couples' evening. */
function askToChoose({ position }: ChatRoomData) {
  if (!position || position.position <= 0) return;
  const who = isGoddessSeat(position.position) ? "male_god" : "goddess";
  Toast.show(R.string("room_choose_your_heart_one", R.string(who)));
}

/** The last seat of an order room. */
const bossSeat = 8;

function leaveBossSeat({ config, positions, voice, events }: ChatRoomData) {
  const host = positions[0]?.uid ?? 0;
  if (config?.types === "order" && host > 0 && voice.clientRole === 1) events.emit("room.quite.from.boss", host);
}

const told = {
  leavelMic: "room_u_was_leaved_mic",
  forbiddenMic: "room_u_was_closed_mic",
  lockMic: "room_your_mic_was_closed",
} as const;

function operate(room: ChatRoomData, op: RoomOperation["op"], options: Data) {
  const uids = (Array.isArray(options.uid) ? options.uid : [options.uid]).map((uid) => toInt(uid, -1));
  const isMeant = uids.includes(Session.uid);
  const isForAll = typeof options.uid === "string" && uids[0] === -1; // "all" reads as -1; strings such as "7" are ids
  if (Object.hasOwn(told, op) && isMeant) Toast.show(R.string(told[op as keyof typeof told]));
  else if (op === "clearMessage") room.events.emit("Room.ClearMessage");
  else if (op === "toast" && (isMeant || isForAll)) Toast.show(toText(options.message));
  else if (op === "sync" && isMeant) room.loadConfig();
  else if (op === "cp-match" && options.data && options.positions) void CpMatchResultor.show(options.data);
  else if (op.startsWith("game.")) room.events.emit(`room.game.${op.split(".")[1]}` as "room.game.end", options);
}

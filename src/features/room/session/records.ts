import { compareStructural, type ObservableMap, observable } from "mobx";
import type { UnknownFields } from "../../../../wire/replies";
import * as wire from "../../../../wire/room";
import { type PartyGame, userRoomGames } from "../../../../wire/roomKinds";
import { oneOf, toBool, toInt, toObject, toText } from "../../../base/read";

type Data = Record<string, unknown>;

/** Finds one of the service's names, which it may write in any case, with or without hyphens and dots. */
export function toName<const Name extends string>(names: readonly Name[], text: unknown, otherwise: NoInfer<Name>): Name {
  const wanted = bare(toText(text));
  return names.find((name) => bare(name) === wanted) ?? otherwise;
}
const bare = (name: string) => name.replace(/[-.]/g, "").toLowerCase();

export const toPurview = (text: unknown) => toName(wire.purviews, toText(text).replace(/^purview\./i, ""), "normal");

const toGame = (name: unknown) => toName(["", ...userRoomGames], name, "");

/** The name of the game in a room. Script rooms have a type of their own, in which `game` does not count. */
export function nameOfGame(config: unknown): PartyGame | "" {
  const { property, type, game } = toObject(config);
  const isScript = toName(wire.roomProperties, property, "business") === "game" && type === "juben";
  return isScript ? "juben" : toGame(game);
}

export const readRoomConfig = (data: UnknownFields<wire.RoomConfig>) => {
  const types = toName(wire.roomTypes, data.types, "auto");
  return {
    rid: toInt(data.rid ?? data.uid),
    /** The room's owner. */
    uid: toInt(data.uid),
    name: toText(data.name),
    icon: toText(data.icon),
    type: toText(data.type),
    property: toName(wire.roomProperties, data.property, "business"),
    types,
    displayMessage: toBool(data.display_message),
    displayRank: toBool(data.display_rank),
    onlineNum: toInt(data.online_num),
    real: toInt(data.real),
    version: toInt(data.version),
    reception: toBool(data.reception),
    /** Whether the last seat is the boss's. */
    paier: toBool(data.paier),
    background: toText(data.background),
    /** When the countdown ends, in the service's seconds. */
    counter: toInt(data.counter),
    /** Whether the gifts on the seats are added up. 1: running, 2: paused. */
    package: toInt(data.package),
    oNum: toInt(data.o_num),
    oDuration: typeof data.o_duration === "number" ? toInt(data.o_duration) : 0,
    mode: oneOf(wire.roomModes, data.mode, "auto"),
    /** Whether the owner has no place apart from the seats. */
    nine: toBool(data.nine),
    cpLoveState: types === "cp-love" ? toName(wire.loveStates, data.cp_state, "wait") : undefined,
    cid: toInt(data.cid),
    game: toGame(data.game),
  };
};

export const readRoomSeat = (data: UnknownFields<wire.Seat>) => ({
  /** 0 while the seat is free. */
  uid: toInt(data.uid),
  position: toInt(data.position),
  lock: toBool(data.lock),
  forbidden: toBool(data.forbidden),
  counter: toInt(data.counter),
  package: toInt(data.package),
  name: toText(data.name),
  icon: toText(data.icon),
  frame: toText(data.frame),
  gameZone: toText(data.gameZone),
  gameId: toText(data.gameId),
  cpDisplay: toBool(data.cp_display),
  cpTarget: toInt(data.cp_target),
});

export const readCreator = (data: UnknownFields<wire.RoomEntry["createor"]>) => ({
  uid: toInt(data.uid),
  name: toText(data.name),
  icon: toText(data.icon),
  gameId: toText(data.gameId),
  gameZone: toText(data.gameZone),
});

/** A record that stays the same object while it changes, so that only readers of a changed field redraw. */
type Live<Fields> = Fields & {
  /** All fields that the service sent. Games read their own ones here. */
  readonly data: ObservableMap<string, unknown>;
};
/** A user's place in the room, on a seat or apart. */
export type SeatFields = ReturnType<typeof readRoomSeat>;
export type RoomConfig = Live<ReturnType<typeof readRoomConfig>>;
export type RoomPosition = Live<SeatFields>;
export type RoomCreator = ReturnType<typeof readCreator>;

/** The fields that a game has added to a record. Only those that are read are observed. */
export const gameFieldsOf = <T>(record: Live<object> | undefined) =>
  new Proxy({} as UnknownFields<T>, { get: (_, key) => record?.data.get(`${String(key)}`) });

/** Updates a record, or creates it. */
export function upsertRecord<Fields extends object>(old: Live<Fields> | undefined, read: (data: Data) => Fields, data: Data) {
  const record =
    old ?? observable({ ...read(data), data: observable.map<string, unknown>({}, { deep: false }) }, {}, { deep: false });
  if (old) Object.assign(record, read(data));
  for (const key of record.data.keys()) if (!(key in data)) record.data.delete(key);
  setChangedValues(record.data, data);
  return record;
}

/** Keeps old lists and objects where a refresh brings equal ones, so that nothing is redrawn for them. */
export function setChangedValues(known: ObservableMap<string, unknown>, data: Data) {
  for (const [key, value] of Object.entries(data)) if (!compareStructural(known.get(key), value)) known.set(key, value);
}

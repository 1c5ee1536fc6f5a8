import type { RoomConfig, RoomOperation, Seat, SeatOperation } from "../../../wire/room";
import { registerCommand } from "../../server/control";
import { type Account, accounts } from "../../world/accounts";
import { changeRoom } from "./changeRoom";
import { submitRoomLine } from "./chat";
import { kickout, opMic, setClosed } from "./manage";
import type { Room, RoomSetup, StoredRoomLine } from "./Room";
import { rooms } from "./rooms";
import { joinMic, joinQueue, leavelMic } from "./seats";
import { enterRoom, leaveRoom } from "./visits";

interface Act {
  /** The uid of the user concerned. */
  to?: number;
  op?: SeatOperation;
  position?: number;
  text?: string;
  extra?: Record<string, unknown>;
}

const acts = {
  enter: (room: Room, who: Account) => void enterRoom(room, who),
  sit: (room: Room, who: Account, { position = -1, to = who.uid }: Act) => joinMic(room, who, position, accounts.get(to)),
  stand: (room: Room, who: Account, { to }: Act) => leavelMic(room, who, to),
  queue: (room: Room, who: Account) => joinQueue(room, who),
  write: (room: Room, who: Account, { text = "", extra }: Act) => submitRoomLine(room, who, text, extra),
  opMic: (room: Room, who: Account, { op, position = 0 }: Act) => op && opMic(room, who, { op, position }),
  kickout: (room: Room, who: Account, { to = 0 }: Act) => kickout(room, who, to, 600),
  close: (room: Room, who: Account) => setClosed(room, who, true),
  leave: (_: Room, who: Account) => leaveRoom(who.uid),
};

declare module "../../server/control" {
  interface Commands {
    /** Opens a room. The owner need not be in it. */
    room(facts: RoomSetup & { owner: number }): RoomConfig;
    /** Lets a user without a client act in a room. */
    member(args: Act & { uid: number; rid: number; act: keyof typeof acts }): void;
    /** Sends an operation to all in a room, as a game might, and sets fields of the seats. */
    happen(args: { rid: number; told: RoomOperation; seats?: object[] }): void;
    /** Returns what the service knows of a room. */
    roomNow(args: { rid: number }): { config: RoomConfig; seats: Seat[]; visitors: number[]; lines: StoredRoomLine[] };
  }
}

registerCommand("room", ({ owner, ...facts }) => rooms.create(accounts.find(owner), facts).config);
registerCommand("member", ({ uid, rid, act, ...how }) => acts[act](rooms.find(rid), accounts.find(uid), how));
registerCommand("happen", ({ rid, told, seats = [] }) => {
  const room = rooms.find(rid);
  changeRoom(room, () => {
    for (const [position, words] of seats.entries()) Object.assign(room.list[position] ?? {}, words);
    return told;
  });
});
registerCommand("roomNow", ({ rid }) => {
  const { config, list, visitors, lines } = rooms.find(rid);
  return { config, seats: list, visitors: [...visitors.keys()], lines };
});

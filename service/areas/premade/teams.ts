import type { GameEntry, TeamRoom, TeamRoomsReply } from "../../../wire/home";
import { roomSections } from "../../../wire/roomKinds";
import { isSimulated } from "../../world/accounts";
import { now, unixNow } from "../../world/clock";
import { numberToSerial } from "../../world/serials";
import { type Room, visibleVisitors, waitsForPlayers } from "../room/Room";
import { rooms } from "../room/rooms";

interface Game {
  name: string;
  /** The colour of the tag on the game's rooms. */
  color: string;
  /** The id of the game for matching; missing if players are not matched. */
  category?: string;
  /** The number of players outside of the rooms. */
  crowd: number;
}

const { black, game } = roomSections;
const matched: Record<keyof typeof black, Game> = {
  king: { ...black.king, category: "2", crowd: 12864 },
  chook: { ...black.chook, category: "1", crowd: 9037 },
};
/** The games that teams play, by the type of their rooms. */
export const teamGames = new Map<string, Game>([
  ...Object.entries(matched),
  ...Object.entries(game).map(([type, { name, color }]) => [type, { name, color, crowd: 0 }] as const),
]);

/** The id for matching of a room's game, if players are matched for it. */
export const matchCategoryOf = ({ config }: Room) => teamGames.get(config.type)?.category;

/** Real users who hold their phone in landscape, which means that they play. */
export const landscapeUsers = new Set<number>();
const plays = (uid: number) => landscapeUsers.has(uid) || isSimulated(uid);

export const isOpenRoom = (room: Room) => !room.closed && !room.password && visibleVisitors(room).length > 0;

/** The games for which players are matched, in the order of the page. */
export const matchedGameEntries = (): GameEntry[] =>
  [...teamGames].flatMap(([type, { name, category, crowd }]) => {
    const here = [...rooms.all.values()].filter(({ config }) => config.type === type);
    const online = crowd + here.flatMap(({ list }) => list.filter(({ uid }) => plays(uid))).length;
    return category ? { top_category: category, top_category_name: name, online_num: online } : [];
  });

interface Listed {
  room: TeamRoom;
  opened: number;
  changed: number;
}

const maxListed = 50;
/** The number of removed rooms that are stored. */
const kept = 500;

/**
 * The rooms on the start page. Each change has a number, so that clients can load only later ones. Numbers begin with the time,
 * so that those from before a restart are recognised.
 */
class TeamList {
  #last = now();
  #first = this.#last;
  #looked = 0;
  readonly #listed = new Map<string, Listed>();
  #removed: { rid: string; at: number }[] = [];

  since(snapshot: number): TeamRoomsReply {
    this.#look();
    const isAll = snapshot < this.#first || snapshot > this.#last;
    const listed = [...this.#listed.values()].sort((a, b) => a.opened - b.opened);
    const opened = listed.filter((one) => isAll || one.opened > snapshot).slice(-maxListed);
    const changed = listed.filter((one) => !isAll && one.opened <= snapshot && one.changed > snapshot);
    const removed = this.#removed.filter(({ rid, at }) => !isAll && at > snapshot && !this.#listed.has(rid));
    return {
      data: { snapshot_id: numberToSerial(this.#last), match_list: (isAll ? opened.reverse() : opened).map(({ room }) => room) },
      beside: { diff: changed.map(({ room }) => room), delete: [...new Set(removed.map(({ rid }) => rid))], is_all: isAll },
    };
  }

  /**
   * Compares all rooms with their last state, since they change in many places. At most a few times a second, however many
   * clients ask.
   */
  #look() {
    if (Math.abs(now() - this.#looked) < 300) return;
    this.#looked = now();
    for (const room of rooms.all.values()) this.#note(room);
    this.#first = Math.max(this.#first, this.#removed.at(-kept - 1)?.at ?? 0);
    this.#removed = this.#removed.slice(-kept);
  }

  #note(room: Room) {
    const rid = `${room.config.rid}`;
    const game = teamGames.get(room.config.type);
    const known = this.#listed.get(rid);
    if (game && isOpenRoom(room)) {
      const shown = cardOf(room, game, known?.room.timestamp);
      if (!known) this.#listed.set(rid, { room: shown, opened: ++this.#last, changed: this.#last });
      else if (JSON.stringify(shown) !== JSON.stringify(known.room)) {
        Object.assign(known, { room: shown, changed: ++this.#last });
      }
    } else if (this.#listed.delete(rid)) this.#removed.push({ rid, at: ++this.#last });
  }
}

function cardOf(room: Room, { name, color }: Game, timestamp = `${unixNow()}`): TeamRoom {
  const { config, owner } = room;
  const count = (sex: number) => `${visibleVisitors(room).filter(({ who }) => who.sex === sex).length}`;
  return {
    rid: `${config.rid}`,
    uid: `${owner.uid}`,
    timestamp,
    status: waitsForPlayers(room) ? "wait" : "full",
    top_category_text: `#${name}`,
    sub_category_text: "",
    third_category_text: "",
    room_icon: config.icon,
    room_name: config.name,
    boy_num: count(1),
    girl_num: count(2),
    user_name: owner.name,
    color,
  };
}

export const teamList = new TeamList();

interface KindOfRoom {
  /** The label of this kind in lists of rooms. */
  name: string;
  /** What friends read beside a user who is in such a room. */
  activity: string;
  /** Colour of the tag on such a room. The tag's text is white. */
  color: string;
}

/**
 * All kinds of rooms, by section of the discovery page, in the order of all lists. For a new party game add a row to `game`:
 * the compiler then reports the typed records that lack an entry for it.
 */
export const roomSections = {
  /** Games outside of the app, whose players meet in rooms. */
  black: {
    king: { name: "王者荣耀", activity: "王者", color: "#1A77CC" },
    chook: { name: "和平精英", activity: "吃鸡", color: "#C2540C" },
  },
  /** Party games, which run in the room. */
  game: {
    under: { name: "谁是卧底", activity: "卧底", color: "#8A4FB8" },
    guess: { name: "你画我猜", activity: "画猜", color: "#A8590F" },
    wolf: { name: "狼人杀", activity: "狼人杀", color: "#7A4DF0" },
    juben: { name: "剧本杀", activity: "剧本", color: "#23805A" },
  },
  /** Rooms for talks and shows. */
  joy: {
    joy: { name: "娱乐", activity: "娱乐", color: "#D6457A" },
    radio: { name: "电台", activity: "电台", color: "#6C5BD9" },
    cp: { name: "处对象", activity: "处对象", color: "#C23F8B" },
    order: { name: "点单", activity: "点单", color: "#A8690A" },
    auto: { name: "聊天", activity: "聊天", color: "#2F779F" },
  },
} as const satisfies Record<string, Record<string, KindOfRoom>>;

export const roomKinds = { ...roomSections.black, ...roomSections.game, ...roomSections.joy };
export type RoomKind = keyof typeof roomKinds;

export type PartyGame = keyof typeof roomSections.game;
const partyGames = Object.keys(roomSections.game) as PartyGame[];

/** The games that users can open rooms for. Only the service opens rooms for the script game. */
export const userRoomGames = partyGames.filter((game) => game !== "juben");
export type UserRoomGame = (typeof userRoomGames)[number];
export const isUserRoomGame = (type: string): type is UserRoomGame => userRoomGames.some((game) => game === type);

/** What users can open rooms for, in the order of the page. */
export const ownRoomCategories = ["chook", "king", "game", "chat", "friends", ...userRoomGames] as const;
export type OwnRoomCategory = (typeof ownRoomCategories)[number];

import type { RoomType } from "../../../wire/room";
import { registerManager } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { enterRoom } from "./enter/enterRoom";
import { setReportUserState } from "./session/reportUserState";

/** Facts about a room that are known before it is open. */
export interface RoomPreview {
  name: string;
  icon: string;
  host: string;
  online?: number;
  types?: RoomType | undefined;
  /** Whether a game takes the place of the seats. */
  isGame?: boolean;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/room": { args: { rid: number; card?: RoomPreview | undefined; isChosen?: boolean } };
  }
}

declare module "../../base/managers" {
  interface RoomManager {
    setReportUserState(on: boolean): void;
    /** Opens a room after a tap on it, or a search for players. `card`: shown until its state has loaded. */
    openChatRoomScreenShow(rid: number, card?: RoomPreview): PageResult;
    /** Opens a room from a link or a copied text. The microphone stays closed, as the user did not choose the room. */
    followRoomLink(rid: number): PageResult;
    topLiveToolDestroy(): void;
  }
}

registerScreen("/room", () => import("./page/ChatRoomScreen"), {
  isDark: true,
  needsPause: true,
  link: ({ rid }) => `/room/${rid}`,
  args: (path) => {
    const rid = /^\/room\/(\d+)$/.exec(path)?.[1];
    return rid ? { rid: Number(rid) } : undefined;
  },
});

registerManager("room", {
  openChatRoomScreenShow: (rid, card) => enterRoom({ rid, card, isChosen: true }),
  followRoomLink: (rid) => enterRoom({ rid }),
  setReportUserState,
  topLiveToolDestroy: () => void import("./session/ChatRoomData").then(({ ChatRoomData }) => ChatRoomData.instance?.dispose()),
});
setReportUserState(true);

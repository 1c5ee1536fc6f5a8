import type { RoomType } from "../../../wire/room";
import { getManager, registerManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { type Screens, screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { roomPages } from "./page/roomPages";
import { R } from "./R";
import { setReportUserState } from "./session/reportUserState";

/** What is known of a room from outside. */
export interface RoomCard {
  name: string;
  icon: string;
  host: string;
  online?: number;
  types?: RoomType | undefined;
  /** Whether a game's table takes the place of the seats. */
  isGame?: boolean;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/room": { args: { rid: number; card?: RoomCard | undefined; isChosen?: boolean } };
  }
}

declare module "../../base/managers" {
  interface RoomManager {
    setReportUserState(on: boolean): void;
    /** After a tap on the room, or on a search for players. `card`: what the page shows until the room's state is there. */
    openChatRoomScreenShow(rid: number, card?: RoomCard): Opened;
    /** After a link or a copied text: whoever wrote it chose the room, and opens nobody's microphone. */
    followRoomLink(rid: number): Opened;
    topLiveToolDestroy(): void;
  }
}

screen("/room", () => import("./page/ChatRoomScreen"), {
  isDark: true,
  link: ({ rid }) => `/room/${rid}`,
  args: (path) => {
    const rid = /^\/room\/(\d+)$/.exec(path)?.[1];
    return rid ? { rid: Number(rid) } : undefined;
  },
});

/** One room page at a time: another room takes its place, the same one comes to the top again. */
async function open(args: Screens["/room"]["args"]) {
  const { rid } = args;
  if (!Session.isLogined) return void getManager("login").show({ next: () => open(args) });
  if (Session.getInt("deleted") >= 2) return Toast.show(R.string("room_cant_join_chat_room"));
  if ((await getManager("room").mayEnter(rid)) === false) return;
  const before = roomPages();
  const isHere = (before[0]?.args as { rid: number } | undefined)?.rid === rid;
  if (isHere && before.at(-1) === stack.top) return stack.popUntil("/room");
  await stack.push("/room", args, before);
}

registerManager("room", {
  openChatRoomScreenShow: (rid, card) => open({ rid, card, isChosen: true }),
  followRoomLink: (rid) => open({ rid }),
  setReportUserState,
  topLiveToolDestroy: () => void import("./session/ChatRoomData").then(({ ChatRoomData }) => ChatRoomData.instance?.dispose()),
});
setReportUserState(true);

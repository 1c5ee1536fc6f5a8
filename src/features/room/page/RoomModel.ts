import { reaction } from "mobx";
import { eventCenter } from "../../../base/events";
import { getManager } from "../../../base/managers";
import { Toast } from "../../../kit/dialogs/Toast";
import { Agora } from "../../../link/Agora";
import { type Entry, preloadScreen, type Screens } from "../../../toolkit/PageStack";
import { runAfter } from "../../../toolkit/timers";
import { PublicChatModel } from "../chat/PublicChatModel";
import { offerToInviteFriends } from "../invite/offerToInviteFriends";
import type { RoomPreview } from "../register";
import { ChatRoomData } from "../session/ChatRoomData";
import type { RoomGame } from "../session/games";
import { Stealth } from "../settings/Stealth";
import { askToFollow } from "./askToFollow";
import { closeRoomPages } from "./findRoomPages";
import { R } from "./R";
import { openLayers } from "./registerRoomLayer";

// loads the room's areas and games, which register themselves
import.meta.glob(["../*/register.ts", "../games/*/register.ts"], { eager: true });

/** A room as its page shows it. The visit outlives the page, and goes on in a small window. */
export class RoomModel {
  readonly room: ChatRoomData;
  readonly card: RoomPreview | undefined;
  readonly chat: PublicChatModel;
  readonly stealth: Stealth;
  readonly layers: ReturnType<typeof openLayers>;

  constructor(entry: Entry<Screens["/room"]["args"]>) {
    const { args, life } = entry;
    const { rid, card, isChosen } = args;
    this.card = card;
    this.room = ChatRoomData.enter(rid, { isChosen });
    this.chat = new PublicChatModel(this.room, life);
    this.stealth = new Stealth(rid, life);
    this.layers = openLayers(this.room, life);
    const letGameAsk = (game: RoomGame | undefined) => {
      if (game?.mayLeave) entry.mayLeave = () => game.mayLeave?.() ?? true;
      else delete entry.mayLeave;
    };
    entry.closesFirst = () => this.room.game?.closesFirst?.();
    reaction(() => this.room.game, letGameAsk, { signal: life, fireImmediately: true });
    this.room.life.addEventListener("abort", closeRoomPages, { signal: life });
    this.room.events.addListener("room.quite.from.boss", this.#thankHost, life);
    eventCenter.addListener("BagPannel.Open", this.#showBag, life);
    life.addEventListener("abort", () => this.#close(), { once: true });
    offerToInviteFriends(this.room, life);
    Agora.setKeepScreenOn(true).catch(() => {});
    runAfter(1000, life, () => preloadScreen("/imageFloat")); // profile cards are opened more often than any other page
    runAfter(60_000, life, () => askToFollow(this.room, life, () => !this.layers.some(({ model }) => model.isBusy)));
  }

  /** Ends a visit that cannot go on without its page: in a room that never opened or is locked, and in some games. */
  #close() {
    Agora.setKeepScreenOn(false).catch(() => {});
    const { config, needPassword, game } = this.room;
    if (!config || needPassword || game?.endsWithPage) this.room.dispose();
  }

  #thankHost = (uid: number) => {
    Toast.show(R.string("room_package_your_waitter"));
    getManager("gift").showRoomGiftPanel({ rid: this.room.rid, uid });
  };

  #showBag = () => void getManager("gift").showRoomGiftPanel({ rid: this.room.rid, uid: 0, initialPage: 1 });
}

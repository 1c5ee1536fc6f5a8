import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { noticePushNames } from "../../../../wire/notices";
import { eventCenter } from "../../../base/events";
import { getManager } from "../../../base/managers";
import { Util } from "../../../base/phone/Util";
import { appNavigatorObserver } from "../../../base/reports/appNavigatorObserver";
import { acquireChatNoticeSlot } from "../../../kit/dialogs/acquireChatNoticeSlot";
import { springFrames } from "../../../kit/motion/springFrames";
import { viewport } from "../../../toolkit/PhoneFrame";
import { stack } from "../../../toolkit/stack";
import { sleep } from "../../../toolkit/timers";
import type { ChatRoomData } from "../session/ChatRoomData";
import { type Notice, readNotice } from "./readNotice";

const isCovered = () => stack.page !== undefined && stack.page.name !== "/room";

/** How many notices may wait. Each is shown for seconds, so on a busy evening the oldest ones are dropped. */
const maxWaiting = 5;

type Room = Pick<ChatRoomData, "rid" | "events" | "game">;
interface Shown {
  notice: Notice;
  /** The movement in points, which the browser plays. Undefined while the notice stands still. */
  way?: NoticeMotion;
}
export type NoticeMotion = ReturnType<typeof springFrames>;

/** When a notice has arrived, in milliseconds: after that it moves by less than a point. */
const arrivalOf = ({ values, duration }: NoticeMotion) =>
  (values.findLastIndex((place) => Math.abs(place) > 1) / values.length) * duration;

/** The notices for all rooms: each comes in from the right, stays, and leaves to the left. */
export class NoticesModel {
  shown: Shown | undefined = undefined;
  readonly #room: Room;
  readonly #life: AbortSignal;
  #told = 0;

  constructor(room: Room, life: AbortSignal) {
    this.#room = room;
    this.#life = life;
    makeAutoObservable(this, { shown: observableRef }, { autoBind: true });
    for (const name of Object.values(noticePushNames)) room.events.addListener(`Action.${name}`, this.handleMessage, life);
  }

  /** Drops notices while the user is away. A full-page game has none, as a tap would lead out of the game. */
  async handleMessage(data: Parameters<typeof readNotice>[0]) {
    if (!Util.isAppActive || isCovered() || this.#room.game?.fillsPage) return;
    const notice = readNotice(data);
    const told = ++this.#told;
    const letNext = await acquireChatNoticeSlot();
    const isOld = this.#told - told >= maxWaiting;
    if (!isOld && !isCovered()) await this.#show(notice).catch(() => {}); // the page has closed
    letNext();
  }

  async #show(notice: Notice) {
    this.#life.throwIfAborted();
    const { width } = viewport;
    const enters = springFrames(width, { toValue: 0, speed: 1, bounciness: 3 });
    const leaves = springFrames(0, { toValue: -width, speed: 3, bounciness: 3, overshootClamping: true });
    const arrival = arrivalOf(enters);
    const stay = enters.duration - arrival + (notice.type === "box" ? 2000 : 8000);
    await this.#draw({ notice, way: enters }, arrival);
    await this.#draw({ notice }, stay);
    await this.#draw({ notice, way: leaves }, leaves.duration);
    await this.#draw(undefined, 16);
  }

  #draw(shown: Shown | undefined, ms: number) {
    runInAction(() => (this.shown = shown));
    return sleep(ms, this.#life);
  }

  /** Opens the room of the notice. If that is this room and the notice is about a box, opens the user's bag. */
  open() {
    const { rid = 0, type } = this.shown?.notice ?? {};
    if (rid && rid !== this.#room.rid) {
      getManager("room").openChatRoomScreenShow(rid);
      appNavigatorObserver.trackRoomOrigin("RoomMarquee", { vid: rid });
    } else if (type === "box") eventCenter.emit("BagPannel.Open");
  }
}

import { makeAutoObservable, reaction, when } from "mobx";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { leaveQueue, loadQueue, type QueuedPerson, roomApi } from "../roomApi";
import type { WaitListArgs } from "./displayWaitList";
import { R } from "./R";

/** The people in a room's queue for seats, or for the boss's seat. Kept up to date. */
export class WaitListModel {
  readonly people: Query<QueuedPerson[]>;
  readonly pickUp: AsyncAction<[uid: number]>;
  readonly quit: AsyncAction<[]>;

  constructor(
    readonly queue: WaitListArgs,
    { life, close }: Pick<Entry, "life" | "close">,
  ) {
    const { room, isBoss, isAdmin } = queue;
    const { rid } = room;
    this.people = new Query(life, (signal) => loadQueue(rid, isBoss, signal));
    reaction(() => (isBoss ? room.waitForBoss : room.wait), this.people.reload, { signal: life });
    room.life.addEventListener("abort", () => close(), { signal: life });
    // the user has his seat now, which the list would cover
    when(() => room.isMic && !isAdmin, close, { signal: life });

    this.pickUp = new AsyncAction(async (uid) => {
      const reply = await roomApi.joinMic(rid, isBoss ? room.bossPosition : -1, uid, { toastSuccess: false });
      if (reply?.success === true) Toast.show(R.string("room_wait_other_up_mic"));
    });
    this.quit = new AsyncAction(async () => {
      await leaveQueue(rid);
      Toast.show(R.string("room_canceled_wait_mic"));
      close();
    });
    makeAutoObservable(this, { queue: false });
  }

  get isWaiting() {
    return this.people.value?.some(({ uid }) => uid === Session.uid) ?? false;
  }
}

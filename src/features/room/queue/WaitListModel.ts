import { makeAutoObservable, reaction } from "mobx";
import { ask } from "../../../base/ask";
import { toInt, toItems, toText } from "../../../base/read";
import { Session } from "../../../base/Session";
import { Attempt } from "../../../kit/Attempt";
import { Loaded } from "../../../kit/Loaded";
import { Toast } from "../../../kit/Toast";
import type { Entry } from "../../../toolkit/PageStack";
import { roomApi } from "../roomApi";
import type { Queue } from "./displayWaitList";
import { R } from "./R";

const readWaiting = (data: Record<string, unknown>) => ({
  uid: toInt(data.uid),
  icon: toText(data.icon),
  name: toText(data.name),
  age: toInt(data.year),
  sex: toInt(data.sex),
  vip: toInt(data.vip),
  title: toInt(data.title),
  /** For how long, in the service's words. */
  since: toText(data.dateline_diff),
});
export type Waiting = ReturnType<typeof readWaiting>;

/** One of a room's two queues, as it is now. */
export class WaitListModel {
  readonly people: Loaded<Waiting[]>;
  readonly pickUp: Attempt<[uid: number]>;
  readonly quit: Attempt<[]>;

  constructor(
    readonly queue: Queue,
    { life, close }: Pick<Entry, "life" | "close">,
  ) {
    const { room, isBoss } = queue;
    const { rid } = room;
    this.people = new Loaded(life, async (signal) => {
      const form = { rid, position: -2, boss: isBoss ? 1 : 0 };
      return toItems(await ask("room/queue/", { form, signal }), readWaiting);
    });
    reaction(() => (isBoss ? room.waitForBoss : room.wait), this.people.reload, { signal: life });
    room.life.addEventListener("abort", () => close(), { signal: life });

    this.pickUp = new Attempt(async (uid) => {
      const reply = await roomApi.joinMic(rid, isBoss ? room.bossPosition : -1, uid, { toastSuccess: false });
      if (reply?.success === true) Toast.show(R.string("room_wait_other_up_mic"));
    });
    this.quit = new Attempt(async () => {
      await ask("room/queue/", { form: { rid, position: -3 } });
      Toast.show(R.string("room_canceled_wait_mic"));
      close();
    });
    makeAutoObservable(this, { queue: false });
  }

  get isWaiting() {
    return this.people.value?.some(({ uid }) => uid === Session.uid) ?? false;
  }
}

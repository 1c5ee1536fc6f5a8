import { makeAutoObservable } from "mobx";
import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { toInt, toMap } from "../../base/read";
import { Session } from "../../base/Session";
import { Toast } from "../../kit/Toast";
import type { Entry } from "../../toolkit/PageStack";
import { every } from "../../toolkit/timers";
import { stopMatch } from "./premadeApi";
import { R } from "./R";

/** The service looks for players until it finds a room or this page closes. */
export class MatchingModel {
  seconds = 0;
  /** So many have been found. */
  players = 0;
  readonly #entry: Entry<{ category: string }>;
  readonly #since = Date.now();
  #isMatched = false;

  constructor(entry: Entry<{ category: string }>) {
    this.#entry = entry;
    makeAutoObservable(this, {}, { autoBind: true });
    entry.mayLeave = () => false; // a swipe by mistake would lose the place in the queue
    every(1000, entry.life, this.tick);
    eventCenter.addListener("Websocket.Event.Message", this.hear, entry.life);
    entry.life.addEventListener("abort", () => {
      if (!this.#isMatched && Session.isLogined) stopMatch(entry.args.category);
    });
  }

  get time(): string {
    return [Math.floor(this.seconds / 60), this.seconds % 60].map((part) => `${part}`.padStart(2, "0")).join(" : ");
  }

  close() {
    this.#entry.close();
  }

  tick() {
    this.seconds = Math.floor((Date.now() - this.#since) / 1000);
  }

  hear({ name, data }: { name: string; data: unknown }) {
    const { rid, count } = toMap(data);
    if (name === "match.user.count") this.players = Math.max(this.players, toInt(count));
    if (name === "match.fail") {
      this.close();
      Toast.show(R.string("premade_nobody"));
    }
    if (name === "match.succ") {
      this.#isMatched = true;
      this.close();
      getManager("room").openChatRoomScreenShow(toInt(rid));
    }
  }
}

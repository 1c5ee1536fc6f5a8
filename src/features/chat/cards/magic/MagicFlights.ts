import { makeAutoObservable, observableShallow } from "mobx";
import { eventCenter } from "../../../../base/events";
import type { Entry } from "../../../../toolkit/PageStack";
import { emoteUrl } from "../../emotes/emoteUrl";
import { playTune } from "../../emotes/playTune";
import { magicEmotes } from "../../emotes/tables";

interface Flight {
  id: number;
  url: string;
  /** Where the emote crosses the screen, from 0 (top) to 1. */
  height: number;
}

/** How many emotes fly at once, as phones without a fast GPU cannot draw more. Others are shown only in the messages. */
const most = 3;

/** Magic emotes that fly across the chat while it is on top, each with its tune. */
export class MagicFlights {
  flying: Flight[] = [];
  #count = 0;

  constructor(readonly entry: Pick<Entry<object>, "life" | "stack">) {
    makeAutoObservable(this, { entry: false, flying: observableShallow }, { autoBind: true });
    eventCenter.addListener("UserChat.PlayEmoji", this.start, entry.life);
  }

  start(key: string) {
    const url = emoteUrl(key);
    if (!url || this.entry.stack.top !== this.entry || this.flying.length >= most) return;
    this.flying.push({ id: ++this.#count, url, height: Math.random() });
    playTune(magicEmotes.find((emote) => emote.key === key)?.audio ?? "", this.entry.life).catch(() => {});
  }

  end(flight: Flight) {
    this.flying = this.flying.filter((other) => other !== flight);
  }
}

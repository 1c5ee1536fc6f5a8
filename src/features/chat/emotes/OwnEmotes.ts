import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { Toast } from "../../../kit/dialogs/Toast";
import { ImageUploadModel } from "../../../kit/upload/ImageUploadModel";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import { loadOwnEmotes } from "./emotesApi";
import type { EmoteItem } from "./tables";

/** The user's own pictures in the emote panel. */
export class OwnEmotes {
  items: readonly EmoteItem[] = [];
  readonly upload: ImageUploadModel;
  #isLoaded = false;

  constructor(readonly life: AbortSignal) {
    const onComplete = ({ name }: { name: string }) => {
      if (this.items.some(({ source }) => source === name)) Toast.show(R.string("chat_emote_is_there"));
      this.reload();
      return true;
    };
    this.upload = new ImageUploadModel({ params: { hook: "editEmote" }, onComplete }, life);
    makeAutoObservable(this, { life: false, upload: false, items: observableRef }, { autoBind: true });
  }

  /** Loads the pictures once. After a failure the panel shows none, and the next visit tries again. */
  load(): SafePromise;
  async load() {
    if (this.#isLoaded) return;
    this.#isLoaded = true;
    try {
      const emotes = await loadOwnEmotes(this.life);
      const name = R.string("chat_custom_photo");
      runInAction(
        () => (this.items = emotes.map(({ icon }) => ({ key: "custom", source: icon, width: 100, height: 100, name }))),
      );
    } catch {
      this.#isLoaded = false;
    }
  }

  reload(): SafePromise {
    this.#isLoaded = false;
    return this.load();
  }

  async manage() {
    if (await stack.push("/customEmotes", {})) this.reload();
  }
}

import css from "../systemDialog.module.css";
import { player } from "./player";

/** Where all voices come out. Browsers let a page sound only after a touch, and this one says so until it comes. */
export class VoiceOutput {
  readonly #hint = document.createElement("div");

  constructor() {
    this.#hint.className = css.hint ?? "";
    this.#hint.role = "status";
    addEventListener("pointerup", this.wake);
    addEventListener("click", this.wake); // a key's too
    document.addEventListener("visibilitychange", this.wake);
  }

  play(voices: MediaStream | null) {
    player.srcObject = voices;
    this.#hint.remove();
    this.wake();
  }

  wake = () => {
    if (!player.srcObject || !player.paused) return;
    player.play().then(
      () => this.#hint.remove(),
      (error: DOMException) => error.name === "NotAllowedError" && this.#ask(),
    );
  };

  #ask() {
    document.body.append(this.#hint);
    this.#hint.textContent = "点一下屏幕，打开声音"; // readers tell only what changes in it
  }
}

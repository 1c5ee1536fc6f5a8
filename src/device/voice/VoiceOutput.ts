import css from "../openSystemDialog.module.css";
import { player } from "./player";

/** Plays all voices. Browsers play sound only after a touch, so a hint asks for one if needed. */
export class VoiceOutput {
  readonly #hint = document.createElement("div");

  constructor() {
    this.#hint.className = css.hint ?? "";
    this.#hint.role = "status";
    addEventListener("pointerup", this.wake);
    addEventListener("click", this.wake); // also fires for keys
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
    this.#hint.textContent = "点一下屏幕，打开声音"; // set last, as screen readers announce only changes
  }
}

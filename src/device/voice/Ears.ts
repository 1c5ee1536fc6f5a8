import css from "../systemDialog.module.css";

/** Where all voices come out. Browsers let a page sound only after a touch, and this one says so until it comes. */
export class Ears {
  readonly #player = new Audio();
  readonly #hint = document.createElement("div");

  constructor() {
    this.#hint.className = css.hint ?? "";
    this.#hint.role = "status";
    addEventListener("pointerup", this.wake);
    addEventListener("click", this.wake); // a key's too
    addEventListener("click", this.#unlock, { once: true, capture: true });
    document.addEventListener("visibilitychange", this.wake);
  }

  /** WebKit forgets a touch after five seconds, but lets a player go on that was started in one, even with nothing to play. */
  #unlock = () => {
    if (this.#player.srcObject) return;
    this.#player.play().catch(() => {});
    this.#player.pause();
  };

  hear(voices: MediaStream | null) {
    this.#player.srcObject = voices;
    this.#hint.remove();
    this.wake();
  }

  wake = () => {
    if (!this.#player.srcObject || !this.#player.paused) return;
    this.#player.play().then(
      () => this.#hint.remove(),
      (error: DOMException) => error.name === "NotAllowedError" && this.#ask(),
    );
  };

  #ask() {
    document.body.append(this.#hint);
    this.#hint.textContent = "点一下屏幕，打开声音"; // readers tell only what changes in it
  }
}

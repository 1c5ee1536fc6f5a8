import { action, observable } from "mobx";

/** The running activities of one kind, such as calls. Each is listed until its life ends. Observable. */
export class ActiveSet {
  readonly #lives = observable.set<AbortSignal>([], { deep: false });

  get isAny() {
    return this.#lives.size > 0;
  }

  begin(life: AbortSignal) {
    action(() => this.#lives.add(life))();
    life.addEventListener(
      "abort",
      action(() => this.#lives.delete(life)),
      { once: true },
    );
  }
}

import { action, observable } from "mobx";

/** What runs now of one kind, such as calls: each as long as its life. Observed. */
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

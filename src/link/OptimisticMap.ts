import { observable, runInAction } from "mobx";

/** The longest that a request takes: an answer asked for before the user's own word may come so late. */
const memory = 10_000;

/** Something between the user and others, as all lists, cards and pages show it. His own word counts at once, and is taken back when the service refuses. */
export class OptimisticMap<Value> {
  readonly #of = observable.map<number, Value>({}, { deep: false });
  readonly #said = new Map<number, { at: number }>();

  /** Observed; undefined until somebody has told. */
  get = (uid: number) => this.#of.get(uid);

  /** What a reply says. For a while the user's own word counts more. */
  update(uid: number, value: Value) {
    if (performance.now() - (this.#said.get(uid)?.at ?? Number.NEGATIVE_INFINITY) > memory) this.#set(uid, value);
  }

  async say(uid: number, value: Value, ask: () => Promise<unknown>) {
    const before = this.#of.get(uid);
    const word = { at: Number.POSITIVE_INFINITY };
    this.#said.set(uid, word);
    this.#set(uid, value);
    try {
      await ask();
      word.at = performance.now();
    } catch (error) {
      if (this.#said.get(uid) === word) {
        this.#said.delete(uid);
        this.#set(uid, before);
      }
      throw error;
    }
  }

  clear() {
    runInAction(() => this.#of.clear());
    this.#said.clear();
  }

  #set(uid: number, value: Value | undefined) {
    runInAction(() => (value === undefined ? this.#of.delete(uid) : this.#of.set(uid, value)));
  }
}

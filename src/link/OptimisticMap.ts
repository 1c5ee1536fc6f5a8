import { observable, runInAction } from "mobx";

/** How long after the user's change an older response may still arrive, in milliseconds. */
const memory = 10_000;

/** The user's relations to others, shared by all pages. A change shows at once; a refusal undoes it. */
export class OptimisticMap<Value> {
  readonly #of = observable.map<number, Value>({}, { deep: false });
  readonly #said = new Map<number, { at: number }>();

  /** The value for a user. Observable; undefined until a response has told it. */
  get = (uid: number) => this.#of.get(uid);

  /** Takes over a value from a response. Ignored for some seconds after the user's own change, as the response may be older. */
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

/** The events of `eventCenter`, with their data. Each is declared beside the code that emits it. */
// biome-ignore lint/suspicious/noEmptyInterface: other files add to it, which a type alias would not allow
export interface EventMap {}

type Listener<Map, Name extends keyof Map> = (data: Map[Name], name: Name) => void;
type Data<Map, Name extends keyof Map> = undefined extends Map[Name] ? [data?: Map[Name]] : [data: Map[Name]];

/** A bus of named events. The shared one is `eventCenter`; a room session has its own. */
export class Events<Map = EventMap> {
  #listeners: globalThis.Map<keyof Map, { listener: Listener<Map, never> }[]> | undefined = new globalThis.Map();

  addListener<Name extends keyof Map>(name: Name, listener: Listener<Map, Name>, life: AbortSignal) {
    if (life.aborted) return;
    const added = this.#add(name, listener);
    // removes only this registration, as the same function may listen again with another life
    const remove = () => this.#listeners?.set(name, this.#listeners.get(name)?.filter((other) => other !== added) ?? []);
    life.addEventListener("abort", remove, { once: true });
  }

  /** Adds a listener that is never removed. */
  addPermanentListener<Name extends keyof Map>(name: Name, listener: Listener<Map, Name>) {
    this.#add(name, listener);
  }

  #add<Name extends keyof Map>(name: Name, listener: Listener<Map, Name>) {
    const added = { listener };
    this.#listeners?.set(name, [...(this.#listeners.get(name) ?? []), added]);
    return added;
  }

  /** Calls all listeners. One that fails does not stop the others; one that is removed meanwhile is skipped. */
  emit<Name extends keyof Map>(name: Name, ...[data]: Data<Map, Name>) {
    for (const added of this.#listeners?.get(name) ?? []) {
      if (!this.#listeners?.get(name)?.includes(added)) continue;
      try {
        (added.listener as Listener<Map, Name>)(data as Map[Name], name);
      } catch (error) {
        reportError(error);
      }
    }
  }

  dispose() {
    this.#listeners = undefined;
  }
}

export const eventCenter = new Events();

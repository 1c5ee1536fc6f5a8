/** What happens once. Each event is declared beside the code that emits it. */
// biome-ignore lint/suspicious/noEmptyInterface: as the type that Biome makes of it, nobody could add to it
export interface EventMap {}

type Listener<Map, Name extends keyof Map> = (data: Map[Name], name: Name) => void;
type Data<Map, Name extends keyof Map> = undefined extends Map[Name] ? [data?: Map[Name]] : [data: Map[Name]];

/** A bus of named events. The shared one is `eventCenter`; a room session has its own. */
export class Events<Map = EventMap> {
  #listeners: globalThis.Map<keyof Map, { listener: Listener<Map, never> }[]> | undefined = new globalThis.Map();

  /** Listens until `life` ends or `removeListener` is given the same function. */
  addListener<Name extends keyof Map>(name: Name, listener: Listener<Map, Name>, life?: AbortSignal) {
    if (!this.#listeners || life?.aborted) return;
    const added = { listener };
    this.#listeners.set(name, [...(this.#listeners.get(name) ?? []), added]);
    life?.addEventListener("abort", () => this.#remove(name, added), { once: true });
  }

  removeListener<Name extends keyof Map>(name: Name, listener: Listener<Map, Name>) {
    this.#remove(
      name,
      this.#listeners?.get(name)?.find((added) => added.listener === listener),
    );
  }

  /** This one only: the same function may listen again, for another life. */
  #remove(name: keyof Map, added: { listener: Listener<Map, never> } | undefined) {
    const listeners = this.#listeners?.get(name);
    if (listeners && added)
      this.#listeners?.set(
        name,
        listeners.filter((other) => other !== added),
      );
  }

  /** One that fails is reported and does not stop the others; one that was removed meanwhile is left out. */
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

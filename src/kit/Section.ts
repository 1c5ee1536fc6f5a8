import type { ComponentType } from "react";
import { R } from "../base/R";
import { joined } from "../toolkit/signals";
import { Loaded } from "./Loaded";

/** Where a page leaves room for what another folder brings, and what it hands over. Whoever draws the page declares them. */
// biome-ignore lint/suspicious/noEmptyInterface: others add to it
export interface Places {}
export type Place = keyof Places & string;

/** `reload`: the user came back to it, or tapped its tab again. */
type Model = object & { reload?(): unknown };
interface Chunk<Given, Own extends Model> {
  open(life: AbortSignal, given: Given): Own;
  View: ComponentType<{ model: Own }>;
}
type Load = () => Promise<Chunk<unknown, Model>>;

const sections = new Map<string, Load>();

/** Fills a place. Its code is fetched when the place is first seen. */
export function section<Name extends Place, Own extends Model>(place: Name, load: () => Promise<Chunk<Places[Name], Own>>) {
  if (sections.has(place)) throw new Error(`Two sections for ${place}`);
  sections.set(place, load as unknown as Load); // a view only ever draws the model of its own chunk
}

/** Fetches the code of a place before anybody looks there. */
export const prepare = async (place: Place) => void (await sections.get(place)?.());

/** What stands in a place from its first sight on. Keep it in a model: a component would make it twice. */
export class Section<Name extends Place = Place> {
  readonly #end = new AbortController();
  /** Nothing where nobody has brought anything. */
  readonly content: Loaded<{ View: ComponentType<{ model: Model }>; model: Model }> | undefined;

  constructor(place: Name, life: AbortSignal, given: Places[Name]) {
    const load = sections.get(place);
    const own = joined(life, this.#end.signal);
    this.content =
      load &&
      new Loaded(own, async () => {
        const { open, View } = await load().catch(() => {
          throw new Error(R.string("network_unavailable"));
        });
        return { View, model: open(own, given) };
      });
  }

  reload = () => this.content?.value?.model.reload?.();
  close = () => this.#end.abort();
}

import type { ComponentType } from "react";
import { R } from "../../base/R";
import { anySignal } from "../../toolkit/signals";
import { Query } from "../loading/Query";

/** Where a page leaves room for what another folder brings, and what it hands over. Whoever draws the page declares them. */
// biome-ignore lint/suspicious/noEmptyInterface: others add to it
export interface SectionArgs {}
type PlaceName = keyof SectionArgs & string;

/** `reload`: the user came back to it, or tapped its tab again. */
type Model = object & { reload?(): unknown };
interface Chunk<Given, Own extends Model> {
  open(life: AbortSignal, given: Given): Own;
  View: ComponentType<{ model: Own }>;
}
type Load = () => Promise<Chunk<unknown, Model>>;

const sections = new Map<string, Load>();

/** Fills a place. Its code is fetched when the place is first seen. */
export function registerSection<Name extends PlaceName, Own extends Model>(
  place: Name,
  load: () => Promise<Chunk<SectionArgs[Name], Own>>,
) {
  if (sections.has(place)) throw new Error(`Two sections for ${place}`);
  sections.set(place, load as unknown as Load); // a view only ever draws the model of its own chunk
}

/** Whose code is here: they stand there with the tap that opens them. */
const ready = new Map<string, Chunk<unknown, Model>>();

/** Fetches the code of a place, best before anybody looks there. */
export async function prepareSection(place: PlaceName) {
  const chunk = await sections.get(place)?.();
  if (chunk) ready.set(place, chunk);
}

/** What stands in a place from its first sight on. Keep it in a model: a component would make it twice. */
export class LazySection<Name extends PlaceName = PlaceName> {
  readonly #end = new AbortController();
  /** Nothing where nobody has brought anything. */
  readonly content: Query<{ View: ComponentType<{ model: Model }>; model: Model }> | undefined;

  constructor(place: Name, life: AbortSignal, given: SectionArgs[Name]) {
    if (!sections.has(place)) return;
    const own = anySignal(life, this.#end.signal);
    const make = () => {
      const chunk = ready.get(place);
      return chunk && { View: chunk.View, model: chunk.open(own, given) };
    };
    const known = make();
    const load = async () => {
      await prepareSection(place).catch(() => {});
      const made = make();
      if (!made) throw new Error(R.string("network_unavailable"));
      return made;
    };
    this.content = new Query(own, async () => known ?? load(), known);
  }

  reload = () => this.content?.value?.model.reload?.();
  close = () => this.#end.abort();
}

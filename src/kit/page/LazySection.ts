import type { ComponentType } from "react";
import { anySignal } from "../../toolkit/anySignal";
import { importOrReload } from "../../toolkit/importOrReload";
import { Query } from "../loading/Query";

/** Sections of pages that other folders fill, with their arguments. Extended where the page is drawn. */
// biome-ignore lint/suspicious/noEmptyInterface: extended by other files
export interface SectionArgs {}
type PlaceName = keyof SectionArgs & string;

/** `reload` is called when the user comes back to the section, or taps its tab again. */
type Model = object & { reload?(): unknown };
interface Chunk<Given, Own extends Model> {
  open(life: AbortSignal, given: Given): Own;
  View: ComponentType<{ model: Own }>;
}
type Load = () => Promise<Chunk<unknown, Model>>;

const sections = new Map<string, Load>();

/** Registers the code that fills a section. It is loaded when the section is first shown. */
export function registerSection<Name extends PlaceName, Own extends Model>(
  place: Name,
  load: () => Promise<Chunk<SectionArgs[Name], Own>>,
) {
  if (sections.has(place)) throw new Error(`Two sections for ${place}`);
  sections.set(place, load as unknown as Load); // safe to cast, as a view only draws the model of its own chunk
}

/** The chunks that have loaded, by section. These sections are drawn at once when a tap opens them. */
const ready = new Map<string, Chunk<unknown, Model>>();

/** Loads the code of a section ahead, so that the section is drawn at once when it opens. */
export async function prepareSection(place: PlaceName, isAgain = false) {
  const load = sections.get(place);
  const chunk = load && (await (isAgain ? importOrReload(load) : load()));
  if (chunk) ready.set(place, chunk);
}

/** Loads and holds the content of a section. Create it in a model, as a component would create it twice. */
export class LazySection<Name extends PlaceName = PlaceName> {
  readonly #end = new AbortController();
  /** Undefined if no code is registered for the section. */
  readonly content: Query<{ View: ComponentType<{ model: Model }>; model: Model }> | undefined;

  constructor(place: Name, life: AbortSignal, given: SectionArgs[Name]) {
    if (!sections.has(place)) return;
    const own = anySignal(life, this.#end.signal);
    const make = () => {
      const chunk = ready.get(place);
      return chunk && { View: chunk.View, model: chunk.open(own, given) };
    };
    const known = make();
    let isAgain = false;
    const load = async () => {
      try {
        await prepareSection(place, isAgain);
      } catch (error) {
        isAgain = true;
        throw error;
      }
      return make() as NonNullable<typeof known>;
    };
    this.content = new Query(own, async () => known ?? load(), known);
  }

  reload = () => this.content?.value?.model.reload?.();
  close = () => this.#end.abort();
}

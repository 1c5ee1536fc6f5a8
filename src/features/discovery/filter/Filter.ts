import { compareStructural, makeAutoObservable, observable } from "mobx";
import type { FilterGroup as SentGroup } from "../../../../wire/filters";

/** One text, or the two ends of a range. */
type Value = readonly string[];

/** Something that a list can be narrowed by. */
export interface FilterGroup {
  key: string;
  name: string;
  type: SentGroup["type"] | undefined;
  /** What the service begins with; undefined where it asks for nothing. */
  value: Value | undefined;
  options: { name: string; value: Value }[];
  min: number;
  max: number;
}

/** What was chosen of it. */
export class Filter {
  readonly chosen = observable.map<string, Value>([], { deep: false });

  /** What was chosen `before` is chosen again. */
  constructor(
    readonly groups: readonly FilterGroup[],
    before?: Filter,
  ) {
    for (const { key, value } of groups) if (value) this.chosen.set(key, before?.chosen.get(key) ?? value);
    makeAutoObservable(this, { groups: false, chosen: false }, { autoBind: true });
  }

  isChosen = (key: string, value: Value) => compareStructural(this.chosen.get(key), value);

  choose(key: string, value: Value) {
    this.chosen.set(key, value);
  }

  /** As the service is asked for it. */
  get criteria(): Record<string, string> {
    const fields = [...this.chosen].flatMap(([key, value]): [string, string][] => {
      const [first = "", last = ""] = value;
      if (value.length === 1) return [[key, first]];
      if (value.length !== 2) return [[key, `[${value.join(", ")}]`]];
      return [
        [`${key}min`, first],
        [`${key}max`, last],
      ];
    });
    return Object.fromEntries(fields);
  }
}

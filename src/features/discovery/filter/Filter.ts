import { compareStructural, makeAutoObservable, observable } from "mobx";
import type { FilterGroup as SentGroup } from "../../../../wire/filters";

/** The value of a group: one text, the two ends of a range, or a list. */
type Value = readonly string[];

/** A criterion by which a list can be filtered. */
export interface FilterGroup {
  key: string;
  name: string;
  type: SentGroup["type"] | undefined;
  /** Preselected by the service. Undefined: requests leave this group out. */
  value: Value | undefined;
  options: { name: string; value: Value }[];
  min: number;
  max: number;
}

/** What the user has chosen in each group. */
export class Filter {
  readonly chosen = observable.map<string, Value>([], { deep: false });

  /** Takes over what was chosen in `before`. */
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

  /** The choice as fields of a request. */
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

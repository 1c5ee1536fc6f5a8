import { makeAutoObservable, observable } from "mobx";
import { Attempt } from "../../kit/Attempt";
import { Loaded } from "../../kit/Loaded";
import { Toast } from "../../kit/Toast";
import type { Entry } from "../../toolkit/PageStack";
import { type GameOptions, loadOptions, tryMatch } from "./premadeApi";
import { R } from "./R";

/** Whom one looks for: a game, its areas and what kind of players. */
export class ConditionModel {
  category: string;
  readonly options: Loaded<GameOptions[]>;
  /** What was tapped, by game: "areas" and "preferences" hold ids. Without a tap the first of each is meant. */
  readonly #chosen = observable.map<string, string[]>({}, { deep: false });
  readonly start: Attempt<[]>;

  constructor(entry: Entry<{ category: string; isModify: boolean }>) {
    this.category = entry.args.category;
    this.options = new Loaded(entry.life, loadOptions);
    this.start = new Attempt(async () => {
      const [areas, preferences] = [this.chosen("areas"), this.chosen("preferences")];
      if (!areas.length || !preferences.length) return Toast.show(R.string("select_condition_cant_be_null"));
      const { category } = this;
      const answer = await tryMatch({ category, isModify: entry.args.isModify, areas, preferences });
      if (answer.is === "refused") Toast.show(answer.text);
      else if (answer.is === "started" && !entry.ended) entry.stack.push("/matching", { category }, [entry]);
    });
    makeAutoObservable(this, { options: false, start: false }, { autoBind: true });
  }

  get game(): GameOptions | undefined {
    return this.options.value?.find(({ id }) => id === this.category);
  }

  choose(category: string) {
    this.category = category;
  }

  chosen(row: "areas" | "preferences"): readonly string[] {
    return this.#chosen.get(`${this.category} ${row}`) ?? this.game?.[row].slice(0, 1).map(({ id }) => id) ?? [];
  }

  toggle(row: "areas" | "preferences", id: string) {
    const ids = this.chosen(row);
    this.#chosen.set(`${this.category} ${row}`, ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id]);
  }
}

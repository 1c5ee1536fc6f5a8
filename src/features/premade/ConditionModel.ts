/*
 * Holds the choices of the search form and starts the search with them. Once the options have
 * loaded, the form fills itself with the user's last choices or the first options, and the sheet
 * then changes them through the public methods. Starting checks that the form is complete,
 * remembers the choices, and either looks for a match for this user or calls players into a room.
 * The presence of `rid` in the page's arguments decides between the two.
 */
import { makeAutoObservable, observable, when } from "mobx";
import { getManager } from "../../base/managers";
import { Toast } from "../../kit/dialogs/Toast";
import { AsyncAction } from "../../kit/loading/AsyncAction";
import { Query } from "../../kit/loading/Query";
import type { Entry } from "../../toolkit/PageStack";
import { lastConditions } from "./lastConditions";
import { matchUntilPageLeft } from "./matchUntilPageLeft";
import { type GameOptions, loadOptions } from "./optionsApi";
import { R } from "./R";

export type ConditionsEntry = Entry<{ category: string; isModify?: boolean; rid?: number | undefined }>;
const rows = ["areas", "preferences"] as const;
export type ConditionField = (typeof rows)[number];

/** The form to search for players: game, areas and kind of players. A room also tells how many it needs. */
export class ConditionModel {
  category: string;
  need = 0;
  readonly options: Query<GameOptions[]>;
  readonly start: AsyncAction<[]>;
  readonly #entry: ConditionsEntry;
  /** The chosen ids, also those of other games, because two games may offer the same one. */
  readonly #chosen = { areas: observable.array<string>(), preferences: observable.array<string>() };

  constructor(entry: ConditionsEntry) {
    const { category, rid } = entry.args;
    this.#entry = entry;
    this.category = category;
    this.options = new Query(entry.life, (signal) => loadOptions(rid, signal));
    this.start = new AsyncAction(() => this.#start());
    // MobX does not reach `#` fields, so `#chosen` is built from arrays that are observable on
    // their own.
    makeAutoObservable(this, { options: false, start: false }, { autoBind: true });
    // Runs once, as soon as the options contain the game. If the page closes earlier, the signal
    // cancels the wait.
    when(() => this.game !== undefined, this.#begin, { signal: entry.life });
  }

  get isCalling() {
    return this.#entry.args.rid !== undefined;
  }

  /** The chosen game. For a room it is the first one in the list, which is the room's own game. */
  get game(): GameOptions | undefined {
    // For a room the id is not compared, so a later change of `category` does not change the game.
    return this.options.value?.find(({ id }) => this.isCalling || id === this.category);
  }

  /** Chooses a game. Where nothing is chosen yet, takes the user's last choice for it, or the first option. */
  choose(category: string) {
    this.category = category;
    for (const row of rows) {
      // Keeps what the user has already chosen for this game, for example when he returns to it
      // after looking at another.
      if (this.chosen(row).length) continue;
      const choices = this.game?.[row] ?? [];
      const last = lastConditions.get(this.game?.id ?? category, row);
      // Drops remembered ids that the service no longer offers. With the choices a, b, c and the
      // remembered ids b, x, just b is taken; with x alone, a.
      const before = choices.filter(({ id }) => last.includes(id));
      // No id can get in twice, because `chosen(row)` was empty and so none of these choices was
      // in the array.
      this.#chosen[row].push(...(before.length ? before : choices.slice(0, 1)).map(({ id }) => id));
    }
  }

  chosen(row: ConditionField): string[] {
    // Hides ids that belong to other games, so they are neither shown nor sent but stay stored.
    return this.#chosen[row].filter((id) => this.game?.[row].some((choice) => choice.id === id));
  }

  toggle(row: ConditionField, id: string) {
    // `remove` tells whether the id was there, so one call both removes it and decides whether to
    // add it.
    if (!this.#chosen[row].remove(id)) this.#chosen[row].push(id);
  }

  setNeed(need: number) {
    this.need = need;
  }

  #begin = () => {
    this.setNeed(this.game?.needs[0] ?? 0);
    this.choose(this.category);
  };

  async #start() {
    const { game, need, isCalling } = this;
    // A row for which the game has no options cannot be filled, so it does not count as lacking.
    const lacks = rows.some((row) => game?.[row].length && !this.chosen(row).length);
    if (!game || lacks || (isCalling && !need)) return Toast.show(R.string("select_condition_cant_be_null"));
    // Remembered before the request, so the choices are kept even if the search does not start.
    for (const row of rows) lastConditions.set(game.id, row, this.chosen(row));
    await (isCalling ? this.#call(game) : this.#match());
  }

  async #match() {
    const { category } = this;
    const { args, stack } = this.#entry;
    const search = { category, isModify: args.isModify ?? false, areas: this.chosen("areas") };
    const answer = await matchUntilPageLeft({ ...search, preferences: this.chosen("preferences") });
    // A text leaves the form open for another try. A started search replaces the form with the
    // waiting page, and otherwise a room was found, so the form closes and the room opens.
    if ("text" in answer) Toast.show(answer.text);
    else if (answer.is === "started") stack.push("/matching", { category, wait: answer.wait }, [this.#entry]);
    else {
      this.#entry.close();
      getManager("room").openChatRoomScreenShow(answer.rid);
    }
  }

  async #call({ id }: GameOptions) {
    const { startMatch } = await import("../room/session");
    // The ids travel as one text with commas: 1 and 3 become "1,3".
    const wish = { sub_category: this.chosen("areas").join(), third_category: this.chosen("preferences").join() };
    const call = { top_category: id, ...wish, need: this.need };
    // If the call does not start, the form stays open with its choices.
    if (!(await startMatch(this.#entry.args.rid ?? 0, call))) return;
    Toast.show(R.string("recruit_has_starting"));
    this.#entry.close();
  }
}

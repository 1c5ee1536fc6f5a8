/*
 * Draws the form in which the user picks a game, areas and preferences, or, when calling players
 * to a room, how many are needed. `open` makes one model from the entry, and the components keep
 * no state of their own: they read the choices from that model and change them through it.
 * `QueryView` hands the loaded games to the form, whose button runs the model's `start`.
 */
import { observer } from "mobx-react-lite";
import { Button } from "../../kit/controls/Button";
import { QueryView } from "../../kit/loading/QueryView";
import { Picture } from "../../kit/pictures/Picture";
import { CircleSelector } from "./CircleSelector";
import { type ConditionField, ConditionModel, type ConditionsEntry } from "./ConditionModel";
import type { GameOptions } from "./optionsApi";
import css from "./PremadeConditionPanel.module.css";
import { R } from "./R";

export function open(entry: ConditionsEntry) {
  // Tests for `undefined` and not for a falsy value, so a `rid` of 0 counts as given too.
  if (entry.args.rid !== undefined) entry.ground = "night";
  return new ConditionModel(entry);
}

export const View = observer(function PremadeConditionPanel({ model }: { model: ConditionModel }) {
  const { options, isCalling, start } = model;
  return (
    <section className={css.sheet}>
      <QueryView of={options}>
        {(games) => (
          <>
            {isCalling ? <Need model={model} /> : <Games model={model} games={games} />}
            <Choices model={model} of="areas" title={R.string("premade_big_area")} />
            <Choices model={model} of="preferences" title={R.string("premade_preference")} />
            <Button size="large" busy={start.busy} onTap={start.run}>
              {R.string(isCalling ? "premade_start_recruit" : "premade_start_matching")}
            </Button>
          </>
        )}
      </QueryView>
    </section>
  );
});

/**
 * Without a current game the selector gets an empty list. `setNeed` is taken off the model here,
 * so it has to work without `this`.
 */
const Need = observer(function Need({ model: { game, need, setNeed } }: { model: ConditionModel }) {
  const title = R.string("recruit_num");
  return (
    <>
      <h2>{title}</h2>
      <CircleSelector label={title} needCounts={game?.needs ?? []} selected={need} onSelectionChanged={setNeed} />
    </>
  );
});

/**
 * The pressed button follows `model.category`. The id "1" gets the first picture, any other id the
 * second.
 */
const Games = observer(function Games({ model, games }: { model: ConditionModel; games: GameOptions[] }) {
  return (
    <>
      <h2>{R.string("premade_select_game")}</h2>
      <div className={css.games}>
        {games.map(({ id, name }) => (
          <button key={id} type="button" aria-pressed={id === model.category} onClick={() => model.choose(id)}>
            <Picture src={R.imagePath(id === "1" ? "game_1.webp" : "game_2.webp")} width={60} />
            {name}
          </button>
        ))}
      </div>
    </>
  );
});

/**
 * `of` names the row both in the game's options and in the selection: "areas" lists `game.areas`
 * and toggles ids in `chosen("areas")`.
 */
const Choices = observer(function Choices({ model, of, title }: { model: ConditionModel; of: ConditionField; title: string }) {
  const choices = model.game?.[of] ?? [];
  // A row without choices loses its title too.
  if (!choices.length) return null;
  const chosen = model.chosen(of);
  return (
    <>
      <h2>{title}</h2>
      <div className={css.choices}>
        {choices.map(({ id, name }) => (
          <button key={id} type="button" aria-pressed={chosen.includes(id)} onClick={() => model.toggle(of, id)}>
            {name}
          </button>
        ))}
      </div>
    </>
  );
});

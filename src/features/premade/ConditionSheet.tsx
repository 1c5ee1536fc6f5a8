/*
 * Shows the form for finding players and turns taps into calls on its `ConditionModel`. The games
 * and the rows below them appear once `model.options` has loaded. A tap on a game changes
 * `model.category`, from which the model derives the game whose areas and preferences the rows
 * list. The button at the end runs `model.start` and shows as busy while that action runs.
 */
import { observer } from "mobx-react-lite";
import { Button } from "../../kit/Button";
import { LoadedView } from "../../kit/LoadedView";
import { Picture } from "../../kit/Picture";
import type { Entry } from "../../toolkit/PageStack";
import { ConditionModel } from "./ConditionModel";
import css from "./ConditionSheet.module.css";
import { R } from "./R";

export const open = (entry: Entry<{ category: string; isModify: boolean }>) => new ConditionModel(entry);

/**
 * An observer, so that it draws again when the category or the busy state changes.
 */
export const View = observer(function ConditionSheet({ model }: { model: ConditionModel }) {
  return (
    <section className={css.sheet}>
      <LoadedView of={model.options}>
        {(games) => (
          <>
            <h2>{R.string("premade_select_game")}</h2>
            <div className={css.games}>
              {games.map(({ id, name }) => (
                <button key={id} type="button" aria-pressed={id === model.category} onClick={() => model.choose(id)}>
                  <Picture src={id === "1" ? R.imagePath("game_1.webp") : R.imagePath("game_2.webp")} width={60} />
                  {name}
                </button>
              ))}
            </div>
            <Row model={model} of="areas" title={R.string("premade_big_area")} />
            <Row model={model} of="preferences" title={R.string("premade_preference")} />
            <Button size="large" busy={model.start.busy} onTap={model.start.run}>
              {R.string("premade_start_matching")}
            </Button>
          </>
        )}
      </LoadedView>
    </section>
  );
});

/**
 * Lists the options of one kind for the current game, of which several can be pressed at once. It
 * is an observer of its own because it reads the chosen ids, so a toggle need not redraw the whole
 * sheet. Without a game just the title remains.
 */
const Row = observer(function Row({ model, of, title }: { model: ConditionModel; of: "areas" | "preferences"; title: string }) {
  return (
    <>
      <h2>{title}</h2>
      <div className={css.choices}>
        {model.game?.[of].map(({ id, name }) => (
          <button key={id} type="button" aria-pressed={model.chosen(of).includes(id)} onClick={() => model.toggle(of, id)}>
            {name}
          </button>
        ))}
      </div>
    </>
  );
});

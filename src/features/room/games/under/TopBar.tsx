/*
 * Draws the bar above the seats from the state of `UnderGame`, and holds no state of the game
 * itself. `Mode` is an observer of its own and the only part here that changes the game, through
 * `changeMode`.
 */
import { observer } from "mobx-react-lite";
import { useAsyncAction } from "../../../../kit/loading/useAsyncAction";
import { Picture } from "../../../../kit/pictures/Picture";
import { SecretNote } from "../../seats/SecretNote";
import { changeMode } from "./changeMode";
import { R } from "./R";
import css from "./TopBar.module.css";
import type { UnderGame } from "./UnderGame";

/** The mode, the user's own word, and the phase of the game. */
export const TopBar = observer(function TopBar({ model }: { model: UnderGame }) {
  const { phase, round } = model.game;
  const { word } = model;
  // The word is empty outside a running game, and then there is no note. Keyed by the word, the
  // note starts afresh with each new one, so its state is not carried into the next game.
  return (
    <div className={css.bar}>
      <Mode model={model} />
      {word && (
        <SecretNote key={word} label={R.string("room_your_word")}>
          <strong className={css.word}>{word}</strong>
        </SecretNote>
      )}
      <p className={css.phase}>{phase === "wait" ? R.string("room_ready_step") : R.string("room_which_times_in_wolf", round)}</p>
    </div>
  );
});

/**
 * A button only for the user who controls the game, and only while none is running. Otherwise the
 * mode is plain text.
 */
const Mode = observer(function Mode({ model }: { model: UnderGame }) {
  const { game, isController } = model;
  const tap = useAsyncAction();
  const text = R.string(game.strict ? "room_mode_normal" : "room_mode_fun");
  if (!isController || game.isRunning) return <p className={css.mode}>{text}</p>;
  return (
    <button type="button" className={css.mode} onClick={() => tap.run(() => changeMode(model))}>
      {text}
      <Picture src={R.imagePath("ic_dropdown.png")} width={12} />
    </button>
  );
});

/*
 * Draws the sheet with the clues that the user has in a script. `open` makes the `MyClues` model
 * from the entry's arguments and life, and `View` shows what the model's query has loaded: a row
 * of places and the clues of the selected one. A tap on a place goes to `choose`, which refreshes
 * the query, and the buttons of a card call `publish` or `collect`. The view keeps no selection of
 * its own.
 */
import { observer } from "mobx-react-lite";
import { Button } from "../../../../../kit/controls/Button";
import { QueryView } from "../../../../../kit/loading/QueryView";
import { useAsyncAction } from "../../../../../kit/loading/useAsyncAction";
import { CachedNetworkImage } from "../../../../../kit/pictures/CachedNetworkImage";
import type { Entry } from "../../../../../toolkit/PageStack";
import { viewport } from "../../../../../toolkit/PhoneFrame";
import type { SearchTurn } from "../jubenApi";
import { R } from "../R";
import css from "./CluesSheet.module.css";
import { type FoundClue, MyClues } from "./MyClues";
import { SheetHead } from "./SheetHead";

export function open(entry: Entry<SearchTurn>) {
  entry.ground = "night";
  return new MyClues(entry.args, entry.life);
}

export const View = observer(function CluesSheet({ model }: { model: MyClues }) {
  // Two fixed lists stand before the script's places. Their ids are the same -1 and -2 that
  // `publish` and `collect` send as the target, and -1 is also what `MyClues` selects when there
  // are no places.
  const own = [
    { sid: -1, name: R.string("juben_public") },
    { sid: -2, name: R.string("juben_collect") },
  ];
  // The list is keyed by `sid`, so another place gets a new list element instead of the old one
  // with its state.
  return (
    <section className={css.sheet} data-own-height style={{ height: viewport.height - 150 }}>
      <SheetHead title={R.string("juben_clues")} />
      <QueryView of={model.shown}>
        {({ scenes, sid, clues }) => (
          <>
            <nav className={css.scenes}>
              {[...own, ...scenes].map((scene) => (
                <button key={scene.sid} type="button" aria-pressed={scene.sid === sid} onClick={() => model.choose(scene.sid)}>
                  {scene.name}
                </button>
              ))}
            </nav>
            <ul key={sid} className={css.clues}>
              {clues.map((clue) => (
                <ClueCard key={clue.id} model={model} clue={clue} />
              ))}
              {!clues.length && <li className={css.none}>{R.string("juben_no_clue")}</li>}
            </ul>
          </>
        )}
      </QueryView>
    </section>
  );
});

const ClueCard = observer(function ClueCard({ model, clue }: { model: MyClues; clue: FoundClue }) {
  // One action serves both buttons of this card. A successful `publish` loads the list again,
  // while `collect` leaves it as it is.
  const tap = useAsyncAction();
  const { id, isPublic, name, cover, text } = clue;
  return (
    <li className={css.clue}>
      <div className={css.paper}>
        <CachedNetworkImage imageUrl={cover} width="100%" alt={text} />
      </div>
      <span className={css.mark} data-public={isPublic}>
        {R.string(isPublic ? "juben_public" : "juben_private")}
      </span>
      <footer>
        <span>{R.string("juben_from", name)}</span>
        {!isPublic && (
          <Button kind="plain" size="small" onTap={() => tap.run(() => model.publish(id))}>
            {R.string("juben_public")}
          </Button>
        )}
        <Button kind="plain" size="small" onTap={() => tap.run(() => model.collect(id))}>
          {R.string("juben_collect")}
        </Button>
      </footer>
    </li>
  );
});

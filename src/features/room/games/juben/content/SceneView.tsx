/*
 * Shows the places of the current search turn with their remaining clues. A tap runs the model's
 * `search`, which opens the clue found; the counts follow when the model reloads its scenes.
 */
import { observer } from "mobx-react-lite";
import { QueryView } from "../../../../../kit/loading/QueryView";
import { CachedNetworkImage } from "../../../../../kit/pictures/CachedNetworkImage";
import { sharedElementProps } from "../../../../../toolkit/sharedElement";
import type { SceneSearchModel } from "../contents";
import { R } from "../R";
import css from "./SceneView.module.css";
import { StepHead } from "./StepHead";

/**
 * The name `scene ${sid}` on each button must equal the `from` that `SceneSearchModel` passes to
 * the clue page. Turns count from 1 and the array from 0, so turn 1 reads entry 0, and a turn
 * beyond the array shows as its number.
 */
export const SceneView = observer(function SceneView({ model }: { model: SceneSearchModel }) {
  const { scene, search } = model;
  return (
    <QueryView of={scene}>
      {({ turn, total, surplus, scenes }) => (
        <>
          <StepHead
            picture="ic_onesearch.svg"
            title={R.string("juben_search_title", R.array("juben_turns")[turn - 1] ?? turn, surplus, total)}
          >
            {R.string("juben_search_help", total)}
          </StepHead>
          <ul className={css.scenes} aria-busy={search.busy}>
            {scenes.map(({ sid, name, cover, count }) => (
              <li key={sid}>
                <button type="button" {...sharedElementProps(`scene ${sid}`)} onClick={() => search.run(sid)}>
                  <CachedNetworkImage imageUrl={cover} width="100%" height={124} />
                  <span className={css.name}>{name}</span>
                  <span className={css.count}>{R.string("juben_clue_count", count)}</span>
                </button>
              </li>
            ))}
          </ul>
        </>
      )}
    </QueryView>
  );
});

/*
 * Offers the drawer a set of words and reports his choice. Choosing and refreshing share one
 * `tap`, whose busy state marks the whole section. The component holds no words itself; a refresh
 * reaches it through new props.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { useAsyncAction } from "../../../../../kit/loading/useAsyncAction";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Word } from "../guessApi";
import { R } from "../R";
import css from "./Stage.module.css";

interface Props {
  words: Word[];
  onSelect(word: Word): Promise<unknown>;
  onRefresh(): Promise<unknown>;
}

/** The words that the user may draw. He may ask for other ones once. */
export const SelectingWord = observer(function SelectingWord({ words, onSelect, onRefresh }: Props) {
  // Lasts as long as the component stays mounted. `Cover` removes it when the "choose" phase ends,
  // so a later mount offers the refresh again.
  const [canRefresh, setCanRefresh] = useState(true);
  const tap = useAsyncAction();
  const refresh = () =>
    tap.run(async () => {
      await onRefresh(); // if the response was lost, the words shown here are no longer valid
      // Reached only on success. If `onRefresh` rejects, the button stays and the user can ask
      // again.
      setCanRefresh(false);
    });
  // Has to stay below the hooks, as React needs the same hooks in each render. It shows nothing
  // until words arrive.
  if (!words.length) return null;
  return (
    <section className={css.choice} aria-busy={tap.busy}>
      <h2>{R.string("room_choose_word_to_draw")}</h2>
      <div className={css.words}>
        {words.map((word) => (
          <button key={word.id} type="button" onClick={() => tap.run(() => onSelect(word))}>
            {word.word}
          </button>
        ))}
      </div>
      {canRefresh ? (
        <button type="button" className={css.refresh} onClick={refresh}>
          <Picture src={R.imagePath("guess/ic_refresh.png")} width={16} />
          {R.string("room_turn_next_group")}
        </button>
      ) : (
        <span className={css.refresh} />
      )}
    </section>
  );
});

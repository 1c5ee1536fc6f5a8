/*
 * Lists the questions found for the typed text and sends the one that is tapped, with the typed
 * part marked in each.
 */
import { observer } from "mobx-react-lite";
import { hideKeyboard } from "../../../toolkit/keyboard";
import css from "./SuggestionRow.module.css";
import type { Suggestions } from "./Suggestions";

export const SuggestionRow = observer(function SuggestionRow({ model: { questions, bar, ask } }: { model: Suggestions }) {
  // Earlier questions may still be there just after the field was emptied, so the text is checked,
  // too.
  if (!questions.length || !bar.text) return null;
  const choose = async (id: number, subject: string) => {
    await ask.run(id, subject);
    // A failed question puts its text back, and the user may have typed on; in both cases the
    // keyboard stays.
    if (!bar.text) hideKeyboard();
  };
  return (
    <div className={css.row}>
      {questions.map(({ id, subject }) => (
        <button key={id} type="button" aria-busy={ask.busy} onClick={() => choose(id, subject)}>
          <Marked text={subject} word={bar.text} />
        </button>
      ))}
    </div>
  );
});

/** Marks the first match of the word. */
function Marked({ text, word }: { text: string; word: string }) {
  // Case counts. "to" in "How to pay" is found at 4, which gives "How ", the mark and " pay".
  // Questions found for an earlier text may lack the word and stay plain.
  const at = text.indexOf(word);
  if (at < 0) return text;
  return (
    <>
      {text.slice(0, at)}
      <mark>{word}</mark>
      {text.slice(at + word.length)}
    </>
  );
}

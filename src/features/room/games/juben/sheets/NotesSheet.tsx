/*
 * Draws the sheet on which the user reads and writes his notes. `open` makes the `NotesModel`, and
 * `View` sends each change of the field to `write` and a tap on the button to `save`.
 */
import { observer } from "mobx-react-lite";
import { Button } from "../../../../../kit/controls/Button";
import type { Entry } from "../../../../../toolkit/PageStack";
import { viewport } from "../../../../../toolkit/PhoneFrame";
import { R } from "../R";
import { NotesModel } from "./NotesModel";
import css from "./NotesSheet.module.css";
import { SheetHead } from "./SheetHead";

export function open(entry: Entry<{ rid: number; jid: number }>) {
  entry.ground = "night";
  return new NotesModel(entry);
}

export const View = observer(function NotesSheet({ model }: { model: NotesModel }) {
  // `write` can be taken out of the model because its methods are bound to it.
  const { notes, text, write, save } = model;
  // New notes come first, so the keys count from the end: three notes have the keys 3, 2 and 1,
  // and a fourth gets 4 while the others keep theirs. The hint for no notes waits until the list
  // is read.
  return (
    <section className={css.sheet} data-own-height style={{ height: viewport.height - 150 }}>
      <SheetHead title={R.string("juben_notes")} />
      <ul className={css.notes}>
        {notes?.map((note, index) => (
          <li key={notes.length - index}>{note}</li>
        ))}
        {notes?.length === 0 && <li className={css.none}>{R.string("juben_no_note")}</li>}
      </ul>
      <footer className={css.input}>
        <textarea
          rows={1}
          value={text}
          placeholder={R.string("juben_note_hint")}
          onChange={({ currentTarget }) => write(currentTarget.value)}
        />
        <Button size="small" disabled={!text} busy={save.busy} onTap={save.run}>
          {R.string("juben_note_save")}
        </Button>
      </footer>
    </section>
  );
});

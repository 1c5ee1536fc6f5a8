/*
 * Reads the user's notes once when the sheet opens, and then keeps the list and the text field in
 * step with what has been saved. The notebook's key is made of the room, the script and the user,
 * and is the same for reading and adding.
 */
import { makeAutoObservable, runInAction } from "mobx";
import { Session } from "../../../../../base/session/Session";
import { Toast } from "../../../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../../../kit/loading/AsyncAction";
import type { Entry } from "../../../../../toolkit/PageStack";
import { addNote, listNotes } from "../notes";
import { R } from "../R";

/** The user's own notes for this room's script. */
export class NotesModel {
  /**
   * Undefined until the reading has ended. A failed reading gives an empty list.
   */
  notes: string[] | undefined = undefined;
  text = "";
  readonly save: AsyncAction<[]>;

  constructor({ args }: Entry<{ rid: number; jid: number }>) {
    const notebook = { ...args, uid: Session.uid };
    const show = (notes: string[]) => runInAction(() => (this.notes = notes));
    listNotes(notebook).then(show, (error) => {
      console.warn("Notes cannot be read", error);
      show([]);
    });
    this.save = new AsyncAction(async () => {
      // The text is taken before the wait, because the user may go on typing. If "a" is being
      // saved and the field says "ab" by then, "a" joins the list and "ab" stays in the field.
      const { text } = this;
      if (!text) return;
      console.debug("_sendText");
      try {
        await addNote(notebook, text);
      } catch (error) {
        console.warn("A note is not kept", error);
        return Toast.show(R.string("juben_not_kept")); // the text stays, to try again
      }
      runInAction(() => {
        this.notes = [text, ...(this.notes ?? [])];
        if (this.text === text) this.text = "";
      });
    });
    makeAutoObservable(this, { save: false }, { autoBind: true });
  }

  write(text: string) {
    this.text = text;
  }
}

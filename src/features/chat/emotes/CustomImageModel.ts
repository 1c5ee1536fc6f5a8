import { observable } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { deleteOwnEmotes, loadOwnEmotes } from "./emotesApi";

/** The user's own emotes, to throw some away. Closes with true when it did. */
export class CustomImageModel {
  readonly emotes: Query<Awaited<ReturnType<typeof loadOwnEmotes>>>;
  /** In the order in which they were tapped. */
  readonly chosen = observable.set<Serial>();

  constructor(readonly entry: Entry<object, boolean>) {
    this.emotes = new Query(entry.life, loadOwnEmotes);
  }

  readonly remove = new AsyncAction(async () => {
    if (!this.chosen.size) return Toast.show(R.string("please_choose_emoji_tag"));
    await deleteOwnEmotes([...this.chosen]);
    this.entry.close(true);
  });

  toggle(id: Serial) {
    if (!this.chosen.delete(id)) this.chosen.add(id);
  }
}

import { observable } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { deleteOwnEmotes, loadOwnEmotes } from "./emotesApi";

/** The user's own emotes, some of which can be deleted. Closes with true after a deletion. */
export class OwnEmotesPageModel {
  readonly emotes: Query<Awaited<ReturnType<typeof loadOwnEmotes>>>;
  /** The ids of the selected emotes, in the order of the taps. */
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

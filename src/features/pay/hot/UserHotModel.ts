/*
 * Holds the text of an application for fame from loading to sending. A reaction fills `request`
 * from the loaded value, `type` changes it, and `submit` sends whatever it holds at that moment.
 */
import { makeAutoObservable, reaction } from "mobx";
import { isLost } from "../../../base/requests/XhrError";
import { Toast } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { Loaded } from "../../../kit/loading/Loaded";
import type { Entry } from "../../../toolkit/PageStack";
import { applyForHot, loadStatus } from "./hotApi";
import { R } from "./R";

/** Why somebody thinks that he is famous, and what the staff thinks of it. */
export class UserHotModel {
  request = "";
  readonly known: Loaded<Awaited<ReturnType<typeof loadStatus>>>;
  readonly submit: Attempt<[]>;

  constructor({ life, close }: Entry) {
    this.known = new Loaded(life, loadStatus);
    this.submit = new Attempt(async () => {
      // A rejection skips the toast and `close`, so the page stays open. A lost request is
      // reported as failed, and other errors keep their own message.
      await applyForHot(this.request).catch((error) => {
        throw isLost(error) ? new Error(R.string("hot_failed")) : error;
      });
      Toast.show(R.string("hot_sent"));
      close();
    });
    makeAutoObservable(this, { known: false, submit: false }, { autoBind: true });
    // Waits for a loaded value, as `value` may be empty at first, and stops with the page's life.
    reaction(
      () => this.known.value,
      (known) => known && this.type(known.request),
      { signal: life },
    );
  }

  type(text: string) {
    this.request = text;
  }
}

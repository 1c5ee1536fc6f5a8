/*
 * Loads the state of the user's application, copies its text into the editable `request`, and
 * sends that text on `submit`. After a success the page closes; after an error it stays open with
 * the text kept.
 */
import { makeAutoObservable, reaction } from "mobx";
import { isOutcomeUnknown } from "../../../base/requests/XhrError";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { applyForHot, loadHotStatus } from "./hotApi";
import { R } from "./R";

/** The user's application to count as famous, and the staff's response. */
export class FameApplicationModel {
  request = "";
  readonly known: Query<Awaited<ReturnType<typeof loadHotStatus>>>;
  readonly submit: AsyncAction<[]>;

  constructor({ life, close }: Entry) {
    this.known = new Query(life, loadHotStatus);
    this.submit = new AsyncAction(async () => {
      // Only an unknown outcome gets the general message that asks for another try. Other errors
      // pass unchanged.
      await applyForHot(this.request).catch((error) => {
        throw isOutcomeUnknown(error) ? new Error(R.string("hot_failed")) : error;
      });
      Toast.show(R.string("hot_sent"));
      close();
    });
    makeAutoObservable(this, { known: false, submit: false }, { autoBind: true });
    // Each newly loaded value replaces what the field holds, typed text included. The reaction
    // ends with the page.
    reaction(
      () => this.known.value,
      (known) => known && this.setText(known.request),
      { signal: life },
    );
  }

  setText(text: string) {
    this.request = text;
  }
}

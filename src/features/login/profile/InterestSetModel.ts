/*
 * Loads the groups of interests, collects the chosen ones and saves them. A successful `submit`
 * closes the page, while the end of the page itself, seen through `result`, clears the stored mark
 * of the unfinished sign-up and announces the new user.
 */
import { makeAutoObservable, observable } from "mobx";
import type { InterestGroup } from "../../../../wire/interests";
import { eventCenter } from "../../../base/events";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import { loadInterests } from "../../../kit/interests/interestsApi";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { saveInterests } from "../loginApi";
import { R } from "../R";
import { pendingInterestsKey } from "./pendingInterestsKey";

declare module "../../../base/events" {
  interface EventMap {
    /** A new user has finished the registration, and may get a present. */
    "Show.New.User.Package": undefined;
  }
}

export class InterestSetModel {
  readonly chosen = observable.set<number>();
  readonly groups: Query<InterestGroup[]>;
  readonly submit: AsyncAction<[]>;

  constructor({ life, result, close }: Entry) {
    this.groups = new Query(life, loadInterests);
    this.submit = new AsyncAction(async () => {
      await saveInterests([...this.chosen], life);
      close();
      Toast.show(R.string("login_update_succ"));
    });
    // Tied to the page's `result` rather than to `submit`, so it does not depend on saved
    // interests. If nobody is logged in at that moment, the mark stays stored.
    void result.then(() => {
      if (Session.isLogined) Config.delete(pendingInterestsKey);
      eventCenter.emit("Show.New.User.Package");
    });
    makeAutoObservable(this, { chosen: false, groups: false, submit: false }, { autoBind: true });
  }

  toggle(cid: number) {
    // `delete` returns false if the id was not in the set, and only then is it added. Toggling 7
    // twice therefore leaves the set as it was.
    if (!this.chosen.delete(cid)) this.chosen.add(cid);
  }
}

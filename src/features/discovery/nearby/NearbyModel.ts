/*
 * Holds the state of the list of people nearby: the chosen sex, the list and the way to get a
 * location. A list is made only from a stored location; until then `people` is undefined and `ask`
 * can be run to request the permission. Another choice of sex replaces the list and aborts the
 * requests of the old one, while a location update only fills in a missing list.
 */
import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { eventCenter } from "../../../base/events";
import { Config, setting } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";
import { toDouble } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { PagedList } from "../../../kit/lists/PagedList";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Location, lastPositionSettings } from "../../../link/Location";
import { Permission, Permissions } from "../../../link/Permissions";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { anySignal } from "../../../toolkit/anySignal";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { R } from "../R";
import { loadNearby, type SexFilter } from "./nearbyApi";
import type { Stranger } from "./readStranger";

/** Which sex the user looks for nearby. */
const lastSex = setting("nearby.sex", { of: "account", secret: false });

const spot = () => ({
  cityCode: Config.get(lastPositionSettings.cityCode) ?? "",
  longitude: toDouble(Config.get(lastPositionSettings.longitude)),
  latitude: toDouble(Config.get(lastPositionSettings.latitude)),
});

export class NearbyModel {
  sex: SexFilter;
  /** Undefined until the user's location is known. */
  people: PagedList<Stranger> | undefined = undefined;
  readonly ask = new AsyncAction(() => this.#askLeave());
  readonly #life: AbortSignal;
  #search = new AbortController();

  constructor(life: AbortSignal) {
    this.#life = life;
    // Without a stored choice, a user whose `Session.sex` is 1 starts with 2, women, and others
    // with 0, everybody. The choice is stored as text, so "0" is truthy and still counts as one.
    const kept = Config.get(lastSex);
    this.sex = (kept ? Config.getInt(lastSex) : Session.sex === 1 ? 2 : 0) as SexFilter;
    makeAutoObservable(this, { people: observableRef, ask: false }, { autoBind: true });
    // Makes a list from the last stored location at once, so that the user needn't wait for
    // `locate`, which makes one only if there is none yet.
    this.#begin();
    this.locate();
    // the user may return from the phone's settings, where he has allowed the location
    const look = () => Util.isAppActive && !this.people && this.locate();
    eventCenter.addListener("System.AppLifecycleState", look, life);
  }

  choose(sex: SexFilter) {
    this.sex = sex;
    Config.set(lastSex, `${sex}`);
    this.#begin();
  }

  /** Updates the phone's location, then loads the list. Keeps a list that already uses the last known location. */
  locate(): SafePromise;
  async locate() {
    await Location.updateLocation().catch(() => undefined);
    // During the wait the screen may have closed, or another call may have made a list that must
    // not be replaced.
    if (!this.people && !this.#life.aborted) runInAction(() => this.#begin());
  }

  #begin() {
    const { longitude, latitude } = spot();
    // Returns before the abort, so without a usable location an existing list stays as it is.
    if (!longitude || !latitude) return;
    this.#search.abort();
    this.#search = new AbortController();
    const { sex } = this;
    let place = spot();
    /** Loads a page. All pages use the location of the first one. */
    const load = (page: number, signal: AbortSignal) => {
      // Loading page 1 again takes up a location stored since. Later pages keep it, because a
      // changed starting point could repeat or skip people.
      if (page === 1) place = spot();
      return loadNearby({ sex, ...place }, page, signal);
    };
    this.people = new PagedList<Stranger>(anySignal(this.#life, this.#search.signal), load, ({ uid }) => uid);
  }

  /**
   * Any answer but "authorized" leads straight to the phone's settings. With the permission, the
   * settings are offered in a dialog only if locating still gave no list.
   */
  async #askLeave() {
    const answer = await abortIfLeft(Permissions.requestPermission(Permission.WhenInUseLocation));
    if (answer === "authorized") {
      await abortIfLeft(this.locate());
      if (this.people) return;
      const question = { title: R.string("tips"), text: R.string("selector_get_location_failed") };
      if (!(await ConfirmDialog.show({ ...question, positive: R.string("nearby_allow") }))) return;
    }
    await Permissions.openLocationSettings();
  }
}

/*
 * Holds what the user searches for: an interest, a city and the filters from the service. The
 * constructor restores the interest and the city from the settings, then the query loads the
 * filters and may preselect a suggested interest. Choices made on other screens replace the whole
 * object and are stored for the next time. `search` merges all three into one request and passes
 * it to the result page.
 */
import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { getManager } from "../../../base/managers";
import { Config, setting } from "../../../base/phone/Config";
import { fromJson, toInt, toList } from "../../../base/read";
import { Query } from "../../../kit/loading/Query";
import { lastPositionSettings } from "../../../link/Location";
import { stack } from "../../../toolkit/stack";
import { Filter } from "../filter/Filter";
import { R } from "../R";
import { anyCity, type City } from "./cities";
import { loadStrangerFilters, type StrangerCriteria } from "./strangersApi";

/** The interests of the last search: their ids as JSON, and a short name. */
const lastInterests = setting("friend.lastcids", { of: "account", secret: false });
const lastName = setting("friend.lastName", { of: "account", secret: false });

interface Interest {
  /** The ids of the chosen interests; 0 means any. */
  cids: number[];
  name: string;
}

const anything = (): Interest => ({ cids: [0], name: R.string("selector_no_limit") });

/** The form for a search for strangers. */
export class SearchConditionModel {
  interest: Interest;
  city: City;
  readonly filter: Query<Filter>;

  constructor(life: AbortSignal) {
    // A missing or empty list falls back to "any", so `cids` has at least one entry.
    const cids = toList(fromJson(Config.get(lastInterests))).map((cid) => toInt(cid));
    this.interest = cids.length ? { cids, name: Config.get(lastName, anything().name) } : anything();
    const code = Config.getInt(lastPositionSettings.cityCode);
    this.city = code > 0 ? { code, name: Config.get(lastPositionSettings.cityName, "") } : anyCity();
    // `autoBind` lets the screen take the methods out of the model and pass them on as handlers.
    makeAutoObservable(this, { filter: false, interest: observableRef, city: observableRef }, { autoBind: true });
    this.filter = new Query(life, async (signal) => {
      // Remembers the object from before the request. A choice made meanwhile puts another object
      // in its place, even with equal ids, and the comparison below then drops the suggestion. An
      // accepted suggestion is not stored.
      const { interest } = this;
      const { groups, cid, name } = await loadStrangerFilters(signal);
      if (cid > 0 && interest === this.interest) runInAction(() => (this.interest = { cids: [cid], name }));
      return new Filter(groups);
    });
  }

  async chooseInterest() {
    const chosen = await getManager("certificate").openCategoryInterestScreen();
    if (!chosen) return;
    const interest = chosen.allChoosed ? anything() : { cids: chosen.cids, name: chosen.name };
    runInAction(() => (this.interest = interest));
    Config.set(lastInterests, JSON.stringify(interest.cids));
    Config.set(lastName, interest.name);
  }

  async chooseCity() {
    const city = await stack.push("/city", {});
    if (!city) return;
    runInAction(() => (this.city = city));
    Config.set(lastPositionSettings.cityCode, `${city.code}`);
    Config.set(lastPositionSettings.cityName, city.name);
  }

  /** Passes the city along, since the stored one changes when the phone updates its location. */
  search() {
    // For the ids 2 and 7, `cid` becomes "[2, 7]". The filter's criteria come last and so win over
    // fields of the same name; before the filters have loaded they add nothing.
    const { interest, city, filter } = this;
    const wish: StrangerCriteria = {
      cityCode: city.code,
      cid: `[${interest.cids.join(", ")}]`,
      cname: interest.name,
      city: city.code > 0 ? "city" : "all",
      ...filter.value?.criteria,
    };
    stack.push("/searchresult", { wish });
  }
}

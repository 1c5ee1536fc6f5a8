import { makeAutoObservable, runInAction } from "mobx";
import { Config } from "../../../base/phone/Config";
import { toInt } from "../../../base/read";
import { type GeoPosition, Location, lastPositionSettings } from "../../../link/Location";
import { Permission, Permissions } from "../../../link/Permissions";
import type { SafePromise } from "../../../toolkit/SafePromise";
import type { City } from "./cities";

export class CityPickerModel {
  /** The code of the marked city. */
  code = Config.getInt(lastPositionSettings.cityCode);
  /** The phone's city: undefined while it is searched, null if it was not found. */
  own: City | undefined | null = undefined;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
    this.#look();
  }

  /** Searches again after a tap, when the user may be asked for the permission. */
  async locate() {
    this.own = undefined;
    await Permissions.requestPermission(Permission.WhenInUseLocation);
    await this.#look();
  }

  #look(): SafePromise;
  async #look() {
    const place = await Location.updateLocation().catch(() => undefined);
    runInAction(() => {
      this.own = cityOf(place);
      if (this.own) this.code = this.own.code;
    });
  }
}

function cityOf(place: GeoPosition | undefined): City | null {
  const code = toInt(place?.cityCode);
  return place?.cityName && code > 0 ? { code, name: place.cityName.replaceAll("市", "") } : null;
}

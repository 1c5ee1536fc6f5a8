import { Config, setting } from "../../../base/phone/Config";
import { toInt } from "../../../base/read";
import { Location } from "../../../link/Location";
import { Permission, Permissions } from "../../../link/Permissions";
import { sleep } from "../../../toolkit/timers";

/** The code of the city in which the phone was at the last search. */
const lastCity = setting("city_code", { of: "phone", secret: false });

/** How long a list waits for the phone's location, in milliseconds. */
const patience = 5000;

async function look() {
  const place = await Promise.race([Location.updateLocation(), sleep(patience)]).catch(() => undefined);
  const code = place?.cityCode ?? "";
  if (toInt(code) <= 0) return "";
  Config.set(lastCity, code);
  return code;
}

/** Finds the phone's city for lists of companions. All lists of a page share one search. */
export class CityLocator {
  #looking: Promise<string> | undefined;

  /** Returns the city's code, or "" if it is unknown. */
  async find() {
    const known = Config.get(lastCity, "");
    this.#looking ??= look(); // also updates a known city, for the next list: the user may have travelled
    return toInt(known) > 0 ? known : this.#looking;
  }

  /** Returns "" unless the city is found within a moment, for lists that also work without one. */
  async guess() {
    return Promise.race([this.find(), sleep(800).then(() => "")]);
  }

  /** Searches again after a tap, when the user may be asked for the permission. */
  async findAgain() {
    await Permissions.requestPermission(Permission.WhenInUseLocation);
    this.#looking = undefined;
    return this.find();
  }
}

import { Config, setting } from "../../../base/phone/Config";
import { toInt } from "../../../base/read";
import { Location } from "../../../link/Location";
import { Permission, Permissions } from "../../../link/Permissions";
import { sleep } from "../../../toolkit/timers";

/** Where the phone was when a list of companions last looked. */
const lastCity = setting("city_code", { of: "phone", secret: false });

/** A phone that does not answer holds no list up for longer. */
const patience = 5000;

async function look() {
  const place = await Promise.race([Location.updateLocation(), sleep(patience)]).catch(() => undefined);
  const code = place?.cityCode ?? "";
  if (toInt(code) <= 0) return "";
  Config.set(lastCity, code);
  return code;
}

/** The phone's city for lists of companions. All lists of a page share one look. */
export class CityLocator {
  #looking: Promise<string> | undefined;

  /** Its code, or "" where nobody knows. */
  async find() {
    const known = Config.get(lastCity, "");
    this.#looking ??= look(); // also where one is known: people travel, and the next list is of the new one
    return toInt(known) > 0 ? known : this.#looking;
  }

  /** For lists that are as good without it. */
  async guess() {
    return Promise.race([this.find(), sleep(800).then(() => "")]);
  }

  /** After a tap the user may be asked for his leave. */
  async findAgain() {
    await Permissions.requestPermission(Permission.WhenInUseLocation);
    this.#looking = undefined;
    return this.find();
  }
}

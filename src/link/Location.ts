import { deployment, withApiPort } from "../base/deployment";
import { Config, setting } from "../base/phone/Config";
import { toBool, toDouble, toObject, toText } from "../base/read";
import { MethodChannel } from "../device/channel";
import { sleep } from "../toolkit/timers";
import { Permission, Permissions } from "./Permissions";

/** The last known position of the phone, with AMap's code for the city. */
export const lastPositionSettings = {
  cityCode: setting("location.cityCode", { of: "phone", secret: true }),
  cityName: setting("location.cityName", { of: "phone", secret: true }),
  longitude: setting("location.longitude", { of: "phone", secret: true }),
  latitude: setting("location.latitude", { of: "phone", secret: true }),
};

export interface GeoPosition {
  success: boolean;
  cityCode: string;
  cityName: string;
  longitude: number;
  latitude: number;
}

/** The URL of the map page on which the user picks a place, for `openLocationPickScreen`. */
export const placePickerUrl = () =>
  `${withApiPort(deployment.pickerAddress)}?keywords=&zoom=15&center=&radius=1000&total=20&key=${deployment.pickerKey}`;

/** The URL of the map page with directions to a place. `at`: longitude and latitude, as the map service writes them. */
export const directionsUrl = (at: string, name: string) => {
  const query = new URLSearchParams({ dest: at, destName: name, hideRouteIcon: "1", key: deployment.mapKey });
  return `${withApiPort(deployment.navigationAddress)}?${query}`;
};

const channel = new MethodChannel("amap_location");
/** Time limit for finding the location, in milliseconds. Indoors some phones would search forever. */
const searchTimeout = 10_000;

/** The phone's location. The last one is stored in the settings. */
export const Location = {
  /** Whether the app may use the location. Never asks the user. */
  checkPermission: () => Permissions.checkPermission(Permission.WhenInUseLocation),

  /** Finds the location. Undefined without permission or after 10 seconds; a later result is still stored. */
  async updateLocation(): Promise<GeoPosition | undefined> {
    if (!(await Location.checkPermission())) return undefined;
    return Promise.race([look(), sleep(searchTimeout).then(() => undefined)]);
  },
};

async function look() {
  const answer = toObject(await channel.invokeMethod("getLocation"));
  const place: GeoPosition = {
    success: toBool(answer.success),
    cityCode: toText(answer.cityCode),
    cityName: toText(answer.cityName),
    longitude: toDouble(answer.longitude),
    latitude: toDouble(answer.latitude),
  };
  if (place.success) await remember(place);
  return place;
}

async function remember({ cityCode, cityName, longitude, latitude }: GeoPosition) {
  // stored together, or else a code could stand beside the name of another city
  if (cityCode)
    await Promise.all([Config.set(lastPositionSettings.cityCode, cityCode), Config.set(lastPositionSettings.cityName, cityName)]);
  if (!longitude || !latitude) return;
  await Promise.all([
    Config.set(lastPositionSettings.longitude, `${longitude}`),
    Config.set(lastPositionSettings.latitude, `${latitude}`),
  ]);
}

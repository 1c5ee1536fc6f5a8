import { deployment, withPort } from "../base/deployment";
import { Config, setting } from "../base/phone/Config";
import { toBool, toDouble, toObject, toText } from "../base/read";
import { MethodChannel } from "../device/channel";
import { sleep } from "../toolkit/timers";
import { Permission, Permissions } from "./Permissions";

/** Where the phone was last, with the city as AMap numbers it. */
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

/** The map's own page to choose a place on, for `openLocationPickScreen`. */
export const pickerUrl = () =>
  `${withPort(deployment.pickerAddress)}?keywords=&zoom=15&center=&radius=1000&total=20&key=${deployment.pickerKey}`;

/** The map's page that leads to a place: longitude and latitude, as the map service writes them. */
export const directionsUrl = (at: string, name: string) => {
  const query = new URLSearchParams({ dest: at, destName: name, hideRouteIcon: "1", key: deployment.mapKey });
  return `${withPort(deployment.navigationAddress)}?${query}`;
};

const channel = new MethodChannel("amap_location");
/** Indoors some phones look for ever. */
const patience = 10_000;

/** Where the phone is. The last place stays in the settings. */
export const Location = {
  /** The user is not asked here. */
  checkPermission: () => Permissions.checkPermission(Permission.WhenInUseLocation),

  /** Gives nothing without the user's leave, or where the phone does not find itself: what it finds later stays in the settings, too. */
  async updateLocation(): Promise<GeoPosition | undefined> {
    if (!(await Location.checkPermission())) return undefined;
    return Promise.race([look(), sleep(patience).then(() => undefined)]);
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
  // together, or one city's name would stand beside another one's number
  if (cityCode)
    await Promise.all([Config.set(lastPositionSettings.cityCode, cityCode), Config.set(lastPositionSettings.cityName, cityName)]);
  if (!longitude || !latitude) return;
  await Promise.all([
    Config.set(lastPositionSettings.longitude, `${longitude}`),
    Config.set(lastPositionSettings.latitude, `${latitude}`),
  ]);
}

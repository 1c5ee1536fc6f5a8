import { registerNative } from "./channel";

const position = () =>
  new Promise<GeolocationPosition>((done, fail) =>
    navigator.geolocation.getCurrentPosition(done, fail, { timeout: 10_000, maximumAge: 60_000 }),
  );

/** The name of the city. Cities that are provinces themselves have an empty list as `city`. */
const nameOf = ({ city, province }: { city: string | []; province: string }) =>
  typeof city === "string" && city ? city : province;

/** Registers the location. The browser gives the coordinates, AMap's web service the name of the city. */
export function registerLocation(mapService: string, key: string) {
  registerNative("amap_location", {
    methods: {
      async getLocation() {
        const { latitude, longitude } = (await position()).coords;
        const query = new URLSearchParams({ key, location: `${longitude.toFixed(6)},${latitude.toFixed(6)}` });
        const answer = await fetch(`${mapService}/v3/geocode/regeo?${query}`, { credentials: "omit" });
        const { status, info, regeocode } = await answer.json();
        if (status !== "1") return { success: false, latitude, longitude, description: info };
        const place = regeocode.addressComponent;
        return { success: true, latitude, longitude, cityCode: place.citycode, cityName: nameOf(place) };
      },
    },
  });
}

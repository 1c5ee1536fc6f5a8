import { beforeAll, expect, test } from "vitest";
import { Config } from "../base/Config";
import { registerNative } from "../device/channel";
import { Location } from "./Location";

let allowed = true;
let answer: object = {};
registerNative("permissions", { methods: { checkPermission: () => allowed } });
registerNative("amap_location", { methods: { getLocation: () => answer } });
const kept = () => [Config.get("location.cityCode"), Config.get("location.longitude"), Config.get("location.latitude")];
beforeAll(() => Config.init());

test.each([
  [{ success: true, cityCode: "021", longitude: 121.47, latitude: 31.23 }, ["021", "121.47", "31.23"]],
  [{ success: true, cityCode: "010", longitude: 0, latitude: 39.9 }, ["010", "121.47", "31.23"]],
  [{ success: true, longitude: 116.4, latitude: 39.9 }, ["010", "116.4", "39.9"]],
  [{ success: false, cityCode: "020", longitude: 113, latitude: 23 }, ["010", "116.4", "39.9"]],
])("after %j the phone knows %j", async (place, expected) => {
  answer = place;
  expect(await Location.updateLocation()).toMatchObject(place);
  expect(kept()).toEqual(expected);
});

test("without leave nobody looks", async () => {
  allowed = false;
  expect(await Location.updateLocation()).toBeUndefined();
});

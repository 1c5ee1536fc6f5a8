/*
 * Runs `updateLocation` against native methods that answer from `allowed` and `answer`, which the
 * tests change. Neither these nor the settings are reset in between, so the order of the tests
 * matters.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { Config, type ConfigKey } from "../base/phone/Config";
import { registerNative } from "../device/channel";
import { Location } from "./Location";

let allowed = true;
const nowhere = { success: false, latitude: 0, longitude: 0 };
let answer: typeof nowhere | Promise<typeof nowhere> = nowhere;
registerNative("permissions", { methods: { checkPermission: () => allowed } });
registerNative("amap_location", { methods: { getLocation: () => answer } });
const kept = () => ["cityCode", "cityName", "longitude", "latitude"].map((name) => Config.get(`location.${name}` as ConfigKey));
beforeAll(() => Config.init());

// Each row builds on what the previous one stored. A longitude of 0 keeps the old coordinates but
// takes the new city, a missing code keeps the city, and a failure keeps everything.
test.each([
  [
    { success: true, cityCode: "021", cityName: "上海市", longitude: 121.47, latitude: 31.23 },
    ["021", "上海市", "121.47", "31.23"],
  ],
  [{ success: true, cityCode: "010", cityName: "北京市", longitude: 0, latitude: 39.9 }, ["010", "北京市", "121.47", "31.23"]],
  [{ success: true, longitude: 116.4, latitude: 39.9 }, ["010", "北京市", "116.4", "39.9"]],
  [{ success: false, cityCode: "020", longitude: 113, latitude: 23 }, ["010", "北京市", "116.4", "39.9"]],
])("after %j the stored location is %j", async (place, expected) => {
  answer = place;
  expect(await Location.updateLocation()).toMatchObject(place);
  expect(kept()).toEqual(expected);
});

test("updateLocation gives up when the phone finds no location in time", async () => {
  vi.useFakeTimers();
  answer = new Promise(() => {});
  const place = Location.updateLocation();
  // The 10-second timer starts after the awaited permission check, so promises must get their turn
  // before the timers run.
  await vi.runAllTimersAsync();
  expect(await place).toBeUndefined();
  vi.useRealTimers();
});

test("updateLocation finds nothing without permission", async () => {
  // `answer` still never settles, so asking for the location here would take the full 10 seconds.
  allowed = false;
  expect(await Location.updateLocation()).toBeUndefined();
});

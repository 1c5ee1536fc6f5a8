/*
 * Runs `openLocationSettings` against a native side registered anew for each case, and records
 * which page it opens. A method left out of a case makes `has` answer no, as on a platform without
 * it.
 */
import { expect, test } from "vitest";
import { registerNative } from "../device/channel";
import { Permissions } from "./Permissions";

const opened: string[] = [];
const openSettings = () => opened.push("its own");
const openLocationSettings = () => opened.push("the system's");
const looks = (isOn: boolean) => () => isOn;

test.each([
  ["the system's", "has the location off", { isLocationOn: looks(false), openSettings, openLocationSettings }],
  ["its own", "has the location on", { isLocationOn: looks(true), openSettings, openLocationSettings }],
  ["its own", "is an iPhone", { isLocationOn: looks(false), openSettings }],
  ["its own", "is a browser", { openSettings }],
])("openLocationSettings opens %s settings where the phone %s", async (page, _, methods) => {
  registerNative("permissions", { methods });
  await Permissions.openLocationSettings();
  // `splice(0)` also empties the shared list for the next case.
  expect(opened.splice(0)).toEqual([page]);
});

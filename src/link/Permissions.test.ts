import { expect, test } from "vitest";
import { registerNative } from "../device/channel";
import { Permissions } from "./Permissions";

const opened: string[] = [];
const openSettings = () => opened.push("its own");
const openLocationSettings = () => opened.push("the system's");

test.each([
  ["the system's", "looks for no places", { isLocationOn: () => false, openSettings, openLocationSettings }],
  ["its own", "does", { isLocationOn: () => true, openSettings, openLocationSettings }],
  ["its own", "is an iPhone", { isLocationOn: () => false, openSettings }],
  ["its own", "is a browser", { openSettings }],
])("the page about places is %s where the phone %s", async (page, _, methods) => {
  registerNative("permissions", { methods });
  await Permissions.openLocationSettings();
  expect(opened.splice(0)).toEqual([page]);
});

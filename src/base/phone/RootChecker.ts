/*
 * Asks the native side whether the device is rooted, anew at each read.
 */
import { MethodChannel } from "../../device/channel";
import { toBool } from "../read";

const channel = new MethodChannel("root_checker");

export const RootChecker = {
  get isDeviceRooted(): Promise<boolean> {
    return channel.invokeMethod("isDeviceRooted").then(toBool);
  },
};

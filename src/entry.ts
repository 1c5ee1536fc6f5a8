import { registerNativeSides } from "./app/nativeSides";
import { Config } from "./base/phone/Config";
import { Constant } from "./base/phone/Constant";
import { DeviceInfo } from "./base/phone/DeviceInfo";

// What the device keeps is read while the larger part of the script is still on its way.
registerNativeSides();
for (const reading of [Config.init(), Constant.init(), DeviceInfo.init()]) reading.catch(() => {}); // the start tells
import("./main").catch(reportError);

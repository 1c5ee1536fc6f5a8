import { registerNativeSides } from "./app/nativeSides";
import { Config } from "./base/phone/Config";
import { Constant } from "./base/phone/Constant";
import { DeviceInfo } from "./base/phone/DeviceInfo";

// Reads the stored settings while the larger part of the script is still loading.
registerNativeSides();
// `main.tsx` reports a failure
for (const reading of [Config.init(), Constant.init(), DeviceInfo.init()]) reading.catch(() => {});
import("./main").catch(reportError);

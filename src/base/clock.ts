import { Clock } from "../device/Clock";
import { Config, setting } from "./phone/Config";

const lead = setting("clock.lead", { of: "phone", secret: false });

/** Every line to the service sets it right. It knows the time from a new start on, unless the phone's clock was changed meanwhile. */
export const clock = new Clock({
  get lead() {
    return Config.getInt(lead);
  },
  set lead(ms) {
    Config.set(lead, `${ms}`);
  },
});

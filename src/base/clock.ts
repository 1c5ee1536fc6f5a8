import { Clock } from "../device/Clock";
import { Config, setting } from "./phone/Config";

const lead = setting("clock.lead", { of: "phone", secret: false });

/** The service's clock. The difference from the phone's clock is measured by each connection, and stored for the next start. */
export const clock = new Clock({
  get lead() {
    return Config.getInt(lead);
  },
  set lead(ms) {
    Config.set(lead, `${ms}`);
  },
});

import { Clock } from "../device/Clock";
import { Config, setting } from "./phone/Config";

const lead = setting("clock.lead", { of: "phone", secret: false });

/**
 * The service's clock. Every connection to the service corrects it. Its last difference is stored, so that a new start knows
 * the time at once.
 */
export const clock = new Clock({
  get lead() {
    return Config.getInt(lead);
  },
  set lead(ms) {
    Config.set(lead, `${ms}`);
  },
});

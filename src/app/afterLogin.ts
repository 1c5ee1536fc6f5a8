import { eventCenter } from "../base/events";
import { getManager } from "../base/managers";
import { platform } from "../base/phone/platform";
import { reportVersion } from "../base/reports/reports";
import { DataRepository } from "../base/session/DataRepository";

/** Somebody has logged in. */
eventCenter.addPermanentListener("event.login", () => {
  DataRepository.sync("money", "banner");
  reportVersion();
  getManager("pay").checkPayments();
  if (platform === "ios") getManager("pay").initIAP().catch(reportError);
});

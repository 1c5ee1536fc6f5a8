import { eventCenter } from "../base/events";
import { getManager } from "../base/managers";
import { platform } from "../base/phone/platform";
import { reportVersion } from "../base/reports/reports";
import { DataRepository } from "../base/session/DataRepository";

/** Refreshes the account and looks for open payments after a login. */
eventCenter.addPermanentListener("event.login", () => {
  DataRepository.sync("money", "banner");
  reportVersion();
  getManager("pay").checkPayments();
  if (platform === "ios") getManager("pay").initIAP().catch(reportError);
});

/*
 * Reacts to each login: syncs two kinds of data, reports the version and checks payments.
 */
import { eventCenter } from "../base/events";
import { getManager } from "../base/managers";
import { Config } from "../base/phone/Config";
import { platform } from "../base/phone/platform";
import { reportVersion } from "../base/reports/reports";
import { DataRepository } from "../base/session/DataRepository";
import { paidAt } from "../features/pay/store/paidAt";

/** Somebody has logged in. */
eventCenter.always("event.login", () => {
  DataRepository.sync("money", "banner");
  reportVersion();
  getManager("pay").checkPayments();
  // The stored number is read on iOS alone; at zero the quiet restore is skipped.
  if (platform === "ios" && Config.getInt(paidAt) > 0) getManager("pay").restoreIAPQuiet();
});

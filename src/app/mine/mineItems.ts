/*
 * Decides which entries the user's own tab shows and what each one opens. The list is built anew
 * with each call, while the session is read only when an entry is tapped. Login is not checked
 * here, but in `MineModel.open`, through which the taps come.
 */
import { getManager } from "../../base/managers";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { openCustomerService } from "./openCustomerService";
import { R } from "./R";

export interface MineItem {
  /**
   * Also selects the label, the picture `home/setting_<name>.png` and the React key, so a new name
   * needs a text and a picture and may occur only once.
   */
  name: "wallet" | "mall" | "account" | "auth" | "invite" | "help" | "share" | "consult" | "about";
  open(): unknown;
}

/** The entries of the user's own tab. Store reviewers see fewer. */
export function mineItems(): MineItem[] {
  const settings = getManager("settings");
  const isReviewed = Util.isAndroidVerify;
  // All nine entries are left if neither flag is set. `isVerify` alone removes only the help,
  // which leaves eight, and `isReviewed` leaves four: account, share, consult and about.
  const items: (MineItem | false)[] = [
    !isReviewed && { name: "wallet", open: () => settings.openBalanceScreen() },
    !isReviewed && { name: "mall", open: () => getManager("vip").show() },
    { name: "account", open: () => settings.openSettingScreen() },
    !isReviewed && { name: "auth", open: openCertificates },
    !isReviewed && { name: "invite", open: openOrders },
    !isReviewed && !Util.isVerify && { name: "help", open: () => settings.openHelpScreen() },
    { name: "share", open: () => settings.share(Session.uid) },
    { name: "consult", open: openCustomerService },
    { name: "about", open: () => settings.openAboutScreen() },
  ];
  return items.filter((item) => !!item);
}

/**
 * Youth mode is checked at the tap and not in the list, so the entry stays visible and the user
 * learns why it does not open.
 */
function openCertificates() {
  if (getManager("settings").isJuvenilesModeActive()) return Toast.show(R.string("under_minor_auth_notice"));
  return getManager("certificate").openCertificateVerifyScreen();
}

/** Opens the user's orders. Companions get a page that also shows the orders that they took. */
function openOrders() {
  const orders = getManager("order");
  return ["GOD", "DISABLED"].includes(Session.role) ? orders.openOrderRecord() : orders.openOrderListScreen();
}

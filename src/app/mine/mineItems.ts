import { getManager, hasManager, type Managers } from "../../base/managers";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { openCustomerService } from "./openCustomerService";
import { R } from "./R";

export interface MineItem {
  name: "wallet" | "mall" | "account" | "auth" | "invite" | "help" | "share" | "consult" | "about";
  offered: boolean;
  open(): unknown;
}

/** The entries whose feature is part of this build. Store reviewers see fewer. */
export function mineItems(): MineItem[] {
  const settings = getManager("settings");
  const sets = (operation: keyof Managers["settings"]) => hasManager("settings", operation);
  const isReviewed = Util.isAndroidVerify;
  const items: MineItem[] = [
    { name: "wallet", offered: sets("openBalanceScreen") && !isReviewed, open: () => settings.openBalanceScreen() },
    { name: "mall", offered: hasManager("vip", "show") && !isReviewed, open: () => getManager("vip").show() },
    { name: "account", offered: sets("openSettingScreen"), open: () => settings.openSettingScreen() },
    { name: "auth", offered: hasManager("certificate", "openCertificateVerifyScreen") && !isReviewed, open: openCertificates },
    { name: "invite", offered: hasManager("order", "openOrderListScreen") && !isReviewed, open: openOrders },
    { name: "help", offered: sets("openHelpScreen") && !isReviewed && !Util.isVerify, open: () => settings.openHelpScreen() },
    { name: "share", offered: sets("share"), open: () => settings.share(Session.uid) },
    { name: "consult", offered: hasManager("chat", "openUserChatScreen"), open: openCustomerService },
    { name: "about", offered: sets("openAboutScreen"), open: () => settings.openAboutScreen() },
  ];
  return items.filter(({ offered }) => offered);
}

function openCertificates() {
  if (getManager("settings").isJuvenilesModeActive()) return Toast.show(R.string("under_minor_auth_notice"));
  return getManager("certificate").openCertificateVerifyScreen();
}

/** Companions also see the orders that they took. */
function openOrders() {
  const orders = getManager("order");
  return ["GOD", "DISABLED"].includes(Session.role) ? orders.openOrderRecord() : orders.openOrderListScreen();
}

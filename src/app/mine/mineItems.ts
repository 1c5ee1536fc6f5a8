import { getManager, hasManager, type ManagerKey } from "../../base/managers";
import { Session } from "../../base/Session";
import { Util } from "../../base/System";
import { Toast } from "../../kit/Toast";
import { openService } from "./openService";
import { R } from "./R";

export interface MineItem {
  name: "wallet" | "mall" | "account" | "auth" | "invite" | "help" | "share" | "consult" | "about";
  /** Who opens it. */
  by: ManagerKey;
  /** Store reviewers see it as well. */
  always?: boolean;
  open(): unknown;
}

const items: MineItem[] = [
  { name: "wallet", by: "settings", open: () => getManager("settings").openBalanceScreen() },
  { name: "mall", by: "vip", open: () => getManager("vip").show() },
  { name: "account", by: "settings", always: true, open: () => getManager("settings").openSettingScreen() },
  { name: "auth", by: "certificate", open: openCertificates },
  { name: "invite", by: "order", open: openOrders },
  { name: "help", by: "settings", open: () => getManager("settings").openHelpScreen() },
  { name: "share", by: "settings", always: true, open: () => getManager("settings").share(Session.uid) },
  { name: "consult", by: "chat", always: true, open: openService },
  { name: "about", by: "settings", always: true, open: () => getManager("settings").openAboutScreen() },
];

export const mineItems = () =>
  items.filter(({ name, by, always }) => {
    if (name === "help" && Util.isVerify) return false;
    return hasManager(by) && (always || !Util.isAndroidVerify);
  });

function openCertificates() {
  if (getManager("settings").isJuvenilesModeActive()) return Toast.show(R.string("under_minor_auth_notice"));
  return getManager("certificate").openCertificateVerifyScreen();
}

/** Companions also see the orders that they took. */
function openOrders() {
  const orders = getManager("order");
  return ["GOD", "DISABLED"].includes(Session.role) ? orders.openOrderRecord() : orders.openOrderListScreen();
}

import { MainChannel } from "../../base/MainChannel";
import { platform } from "../../base/platform";
import { requestUpgrade, type UpgradeInfo } from "../../base/requestUpgrade";
import { Session } from "../../base/Session";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { UpgradeModel } from "./UpgradeModel";

/** A newer build of the page itself comes without a name and a text. */
export type Offer = Partial<Pick<UpgradeInfo, "versionCode" | "message" | "force">>;

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/upgrade/offer": { args: Offer; gives: boolean };
    "/upgrade": { args: UpgradeModel };
  }
}

screen("/upgrade/offer", () => import("./UpgradeDialog"), { kind: "dialog" });
screen("/upgrade", () => import("./UpgradeScreen"));

/** True when the user wants it now. */
async function offer(newer: Offer): Promise<boolean> {
  const isOpen = stack.entries.some(({ name }) => name === "/upgrade/offer");
  return !isOpen && (await stack.push("/upgrade/offer", newer)) === true;
}

/** In a browser: the newer build is here and waits for a reload. */
export async function offerNewBuild() {
  if (await offer({})) location.reload();
}

/** In a phone app: its host installs a newer package. A browser's host has no place for one. */
export async function checkUpgrade() {
  if (platform !== "android" || !Session.isLogined) return;
  const folder = await MainChannel.getExternalFilesDir("upgrade").catch(() => "");
  const info = folder && (await requestUpgrade());
  if (info && (await offer(info))) stack.push("/upgrade", new UpgradeModel(info, folder));
}

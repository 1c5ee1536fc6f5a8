import { when } from "mobx";
import { MainChannel } from "../../base/phone/MainChannel";
import { platform } from "../../base/phone/platform";
import { Session } from "../../base/session/Session";
import { VoiceSession } from "../../link/VoiceSession";
import { type Entry, registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { loadUpgradeInfo, type UpgradeInfo } from "./loadUpgradeInfo";
import * as dialog from "./UpgradeDialog";
import { UpgradeModel } from "./UpgradeModel";

/** A newer version that the user can install. One of the web app has neither a version name nor a text. */
export interface UpgradeOffer extends Partial<Pick<UpgradeInfo, "versionCode" | "message" | "force">> {
  /** Called when the user accepts. */
  take(dialog: Entry): void;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/upgrade/offer": { args: UpgradeOffer };
    "/upgrade": { args: UpgradeModel };
  }
}

// loaded with this file, as a newer build may have replaced the chunks of this one
registerScreen("/upgrade/offer", async () => dialog, { kind: "dialog" });
registerScreen("/upgrade", () => import("./UpgradeScreen"));

function offer(newer: UpgradeOffer) {
  if (!stack.entries.some(({ name }) => name === "/upgrade/offer")) stack.push("/upgrade/offer", newer);
}

/** Whether a reload would lose nothing: only on the first page, and outside of rooms, calls and games. */
const isFree = () => stack.entries.length === 1 && !VoiceSession.isAnyOpen;

/** Offers a reload for a newer build. The dialog stays open meanwhile, as closing it would go back in the browser's history. */
export const offerNewBuild = () => void when(isFree, () => offer({ take: () => location.reload() }));

/** Offers a newer package of the Android app. Does nothing in a browser, which cannot install one. */
export async function checkUpgrade() {
  if (platform !== "android" || !Session.isLogined) return;
  const folder = await MainChannel.getExternalFilesDir("upgrade").catch(() => "");
  const info = folder && (await loadUpgradeInfo());
  if (info) offer({ ...info, take: (dialog) => stack.push("/upgrade", new UpgradeModel(info, folder), [dialog]) });
}

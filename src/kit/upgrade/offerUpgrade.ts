import { when } from "mobx";
import { MainChannel } from "../../base/phone/MainChannel";
import { platform } from "../../base/phone/platform";
import { Session } from "../../base/session/Session";
import { VoiceSession } from "../../link/VoiceSession";
import { type Entry, registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { requestUpgrade, type UpgradeInfo } from "./requestUpgrade";
import * as dialog from "./UpgradeDialog";
import { UpgradeModel } from "./UpgradeModel";

/** A newer build of the page itself comes without a name and a text. */
export interface UpgradeOffer extends Partial<Pick<UpgradeInfo, "versionCode" | "message" | "force">> {
  /** The user wants it now. */
  take(dialog: Entry): void;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/upgrade/offer": { args: UpgradeOffer };
    "/upgrade": { args: UpgradeModel };
  }
}

// the dialog comes along with this file: where a newer build has taken the old one's place, its code can't be fetched any more
registerScreen("/upgrade/offer", async () => dialog, { kind: "dialog" });
registerScreen("/upgrade", () => import("./UpgradeScreen"));

function offer(newer: UpgradeOffer) {
  if (!stack.entries.some(({ name }) => name === "/upgrade/offer")) stack.push("/upgrade/offer", newer);
}

/** On the first page alone, and outside of rooms, calls and games, a reload takes nothing that its user has begun. */
const isFree = () => stack.entries.length === 1 && !VoiceSession.isAnyOpen;

/** In a browser: the newer build is here and waits for a reload. A dialog that closed would take the browser back instead. */
export const offerNewBuild = () => void when(isFree, () => offer({ take: () => location.reload() }));

/** In a phone app: its host installs a newer package. A browser's host has no place for one. */
export async function checkUpgrade() {
  if (platform !== "android" || !Session.isLogined) return;
  const folder = await MainChannel.getExternalFilesDir("upgrade").catch(() => "");
  const info = folder && (await requestUpgrade());
  if (info) offer({ ...info, take: (dialog) => stack.push("/upgrade", new UpgradeModel(info, folder), [dialog]) });
}

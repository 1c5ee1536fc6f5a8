import { Constant } from "../../base/phone/Constant";
import { MainChannel } from "../../base/phone/MainChannel";
import { System } from "../../base/phone/System";
import { toInt, toObject, toText } from "../../base/read";
import { queryOf } from "../../base/reports/reports";
import { Session } from "../../base/session/Session";

/** A newer package of the phone app. */
export interface UpgradeInfo {
  versionCode: string;
  message: string;
  url: string;
  md5: string;
  /** Whether the user cannot skip the update. */
  force: boolean;
  /** Id of the app in the phone's app stores. Empty if it is in none. */
  package: string;
}

/** Asks the service for a newer package than this version of the phone app. */
export async function loadUpgradeInfo(): Promise<UpgradeInfo | undefined> {
  const query = queryOf({
    version: toInt(Constant.versionCode),
    versionname: Constant.versionName,
    jsversion: 0,
    platform: "android",
    app: await MainChannel.getMetadata("UPGRADE_APP_NAME"),
    channel: await MainChannel.getWalleChannel(),
    mac: await MainChannel.getMacAddress(),
    uid: Session.uid,
  });
  const answer = await fetch(`${System.upDomain}updater/?${query}`, { credentials: "omit" });
  const { success, data } = toObject(answer.ok && (await answer.json()));
  const offer = toObject(data);
  if (success !== true || offer.type !== "native") return undefined;
  return {
    versionCode: toText(offer.version_code),
    message: toText(offer.message),
    url: toText(offer.url),
    md5: toText(offer.md5),
    force: toInt(offer.force) === 1,
    package: toText(offer.package),
  };
}

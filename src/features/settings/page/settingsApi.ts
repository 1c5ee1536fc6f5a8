import type { Untrusted } from "../../../../wire/replies";
import type { SettingInfo } from "../../../../wire/settings";
import { toInt, toItems, toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import { DataRepository } from "../../../base/session/DataRepository";
import { Session } from "../../../base/session/Session";
import { isWebAddress } from "../../../kit/web/openWeb";

/** The request of each switch. */
export const switchRequests = {
  async invitations(isOn: boolean, signal: AbortSignal) {
    await ask("account/certSettingSimple", { form: { service_pause: !isOn }, signal });
    const known = Session.getMap("_orderservice"); // updated here, because this copy is used until the account is loaded again
    await Session.setValue("_orderservice", JSON.stringify({ ...known, service_pause: Number(!isOn) }));
  },
  noStrangers: (isOn: boolean, signal: AbortSignal) => ask("account/strangermsg", { form: { value: !isOn }, signal }),
  noMatches: (isOn: boolean, signal: AbortSignal) => ask("account/pushwakeupMsg", { form: { value: isOn }, signal }),
  noBoxes: (isOn: boolean, signal: AbortSignal) => ask("account/closeboxreceive", { form: { value: isOn }, signal }),
};

export type SwitchName = keyof typeof switchRequests;

export interface SmallAccount {
  uid: number;
  name: string;
  icon: string;
  isOnline: boolean;
  /** How long ago the account was online. */
  seen: string;
}

export interface SettingsPageData {
  accounts: SmallAccount[];
  safeMobile: string;
  /** `id` is 0 without a guild. Only its administrator gets a `page`. */
  guild: { id: number; page: string };
  /** The switches to show, from the top. All but the first block something when they are on. */
  switches: Partial<Record<SwitchName, boolean>>;
}

export async function loadSettings(signal: AbortSignal): Promise<SettingsPageData> {
  const [answer] = await Promise.all([ask("account/setinfo", { query: { v: 6 }, signal }), DataRepository.sync("orderservice")]);
  return readSettings(answer);
}

/** Reads the data of the settings page. Without a response it has only what the page offers to every user. */
export function readSettings(answer?: Untrusted<SettingInfo>): SettingsPageData {
  const sent = toObject(answer);
  const matches = toInt(sent.push_wakeup_chat);
  const page = toText(sent.brokerUrl);
  return {
    accounts: toItems(sent.small_accounts, ({ uid, name, icon, online, online_diff }) => ({
      uid: toInt(uid),
      name: toText(name),
      icon: toText(icon),
      isOnline: toInt(online) > 0,
      seen: toText(online_diff),
    })),
    safeMobile: toText(sent.safe_mobile),
    guild: { id: toInt(sent.bid), page: toInt(sent.brokerAdmin) === 1 && isWebAddress(page) ? page : "" },
    switches: {
      ...(["DISABLED", "GOD"].includes(Session.role) && { invitations: !Session.service_pause }),
      ...(toInt(sent.stranger_msg_show) > 0 && { noStrangers: toInt(sent.stranger_msg) <= 0 }),
      ...(matches > 0 && { noMatches: matches === 2 }),
      noBoxes: toInt(sent.close_box_receive) > 0,
    },
  };
}

/** Returns the login of another account. Refused unless the current account has used this device before. */
export const requestAccountLogin = (uid: number) =>
  ask("account/smallaccountlogin", { form: { dtoken: Session.dtoken, target: uid } });

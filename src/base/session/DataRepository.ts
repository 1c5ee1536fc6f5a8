import type { RequestFields } from "../../../wire/requestSchema";
import type { SafePromise } from "../../toolkit/SafePromise";
import { platform } from "../phone/platform";
import { Util } from "../phone/Util";
import { R } from "../R";
import { toInt, toObject, toText } from "../read";
import { ask } from "../requests/ask";
import { XhrError } from "../requests/XhrError";
import { priceText } from "../words/figures";
import { Session } from "./Session";

export interface SheetChoice {
  label: string;
  key: string;
  value?: number;
}

type Section = keyof RequestFields["account/sync"];

/**
 * Loads the balance, in hundredths; undefined during a store's review or without a response. `use`: purchases go through the
 * phone's store.
 */
async function loadBalance(accountType = 0): Promise<{ available: number; use: boolean } | undefined> {
  if (Util.isVerify) return undefined;
  try {
    const data = await ask("account/available", { form: {} });
    if (data == null) return undefined;
    const { available, money_order, use } = toObject(data);
    const forOrders = accountType === 1 ? toInt(money_order) : 0;
    return { available: toInt(available) + forOrders, use: platform === "ios" && toInt(use) > 0 };
  } catch {
    return undefined;
  }
}

/** The balance for the phone's store; undefined on phones without one. */
export const loadStoreBalance = async () => (platform === "ios" ? loadBalance() : undefined);

export const DataRepository = {
  /** Refreshes the account and these sections of it. Each is stored under its name with a leading "_". */
  async load(...sections: Section[]): Promise<Record<string, unknown>> {
    const query = Object.fromEntries(sections.map((name) => [name, true]));
    const asked = Session.moment;
    const account = toObject(await ask("account/sync/", { query }));
    if (!Session.isOwn(account)) throw new XhrError("Unknown"); // another account's data
    // some services leave out what is 0; an account without uid or name is incomplete
    const defaults = toInt(account.uid) > 0 && toText(account.name) ? { deleted: 0, title: 0 } : {};
    await Session.setValues({ ...defaults, ...account }, asked);
    return account;
  },

  /** As `load`, but returns undefined if it fails. For callers that can go on with the stored data. */
  sync: (...sections: Section[]): SafePromise<Record<string, unknown> | undefined> =>
    DataRepository.load(...sections).catch(() => undefined),

  /** The ways to pay for a purchase. If the balance is lower than `due`, in hundredths, its entry offers to recharge. */
  async getTypes(accountType = 0, due = 0): Promise<SheetChoice[]> {
    const balance = await loadBalance(accountType);
    const amount = balance ? `(${priceText(balance.available)})` : "";
    const byStore = Util.isVerify || (balance?.use ?? platform === "ios");
    const label = R.string("common_account_balance") + amount;
    const isShort = !byStore && balance !== undefined && balance.available < due;
    return [
      isShort ? { key: "recharge", label: `${label} ${R.string("common_to_recharge")}` } : { key: "available", label },
      ...(byStore
        ? [{ key: "iap-recharge", label: R.string("common_to_recharge") }]
        : [
            { key: "ali", label: R.string("common_alipay") },
            { key: "wechat", label: R.string("common_string_wechat") },
          ]),
    ];
  },
};

import type { Untrusted } from "../../../../wire/replies";
import { type OutsideBinding, outsideApps, type SettingInfo } from "../../../../wire/settings";
import { oneOf, toInt, toItems, toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

export interface Binding {
  nickname: string;
  key: string;
}

export interface AccountBindings {
  mobile: string;
  safeMobile: string;
  wechat: Binding | undefined;
  qq: Binding | undefined;
  /** 1 while it is checked, 3 or more once it is verified. */
  idcard: number;
  /** Whether the user earns money here, for which his identity must be verified. */
  earns: boolean;
}

export const loadAccountBindings = async (signal: AbortSignal) =>
  readAccount(await ask("account/setinfo", { query: { v: 6 }, signal }));

function readAccount(sent?: Untrusted<SettingInfo>): AccountBindings {
  const { mobile, safe_mobile, role, idcard, money, ptdata } = toObject(sent);
  const bindings = toItems(ptdata, ({ platform, nickname, key }) => ({
    platform: oneOf(outsideApps, platform),
    nickname: toText(nickname),
    key: toText(key),
  }));
  const of = (app: OutsideBinding["platform"]) => bindings.findLast(({ platform, nickname }) => platform === app && nickname);
  return {
    mobile: toText(mobile),
    safeMobile: toText(safe_mobile),
    wechat: of("wechat"),
    qq: of("qq"),
    idcard: toInt(idcard),
    earns: [2, 3].includes(toInt(role)) || money != null,
  };
}

/** Stands for an account that is not loaded. */
export const emptyAccountBindings = readAccount();

export const unbindAccount = (type: OutsideBinding["platform"], key: string) => ask("account/setunbind", { form: { type, key } });

import { when } from "mobx";
import type { OutsideLogin } from "../../../base/managers";
import { DeviceInfo } from "../../../base/phone/DeviceInfo";
import { platform } from "../../../base/phone/platform";
import { Util } from "../../../base/phone/Util";
import { toObject, toText } from "../../../base/read";
import { MethodChannel } from "../../../device/channel";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { shownErrorText, Toast } from "../../../kit/dialogs/Toast";
import { finishLogin } from "../../../kit/login/finishLogin";
import type { SafePromise } from "../../../toolkit/SafePromise";
import type { ProviderLoginRequest } from "../loginApi";
import { R } from "../R";
import { qq } from "./qq";
import { wechat } from "./wechat";

/** An app by which the user can log in. */
export interface LoginProvider {
  missing: string;
  starting: string;
  isInstalled(): Promise<boolean>;
  /** Asks for permission in the other app. An error without a text is a refusal by the user. */
  authorize(life: AbortSignal): Promise<ProviderLoginRequest>;
}
const apps = { wechat, qq };

async function deviceFacts() {
  const facts = await new MethodChannel("device_info").invokeMethod("getDeviceInfo").catch(() => undefined);
  return { manufacturer: platform === "ios" ? "Apple" : toText(toObject(facts).manufacturer), model: DeviceInfo.model };
}

let current = new AbortController();

/** Logs in with another app, or binds the account to it. Ends an earlier attempt, which then shows nothing any more. */
export function loginWithProvider(name: keyof typeof apps, options: OutsideLogin): SafePromise;
export async function loginWithProvider(name: keyof typeof apps, { type = "login", onComplete, onError }: OutsideLogin) {
  current.abort();
  current = new AbortController();
  const life = current.signal;
  const app: LoginProvider = apps[name];
  const isInstalled = await app.isInstalled().catch(() => false);
  if (life.aborted) return;
  if (!isInstalled) return Toast.show(app.missing);

  const loading = new DialogLoadingController();
  life.addEventListener("abort", loading.close, { once: true });
  loading.show({ message: app.starting });
  try {
    const logIn = await app.authorize(life);
    const ask = async () => logIn({ type, ...(await deviceFacts()) }, life);
    const mayGiveUp = type === "login"; // the service might complete a binding even after the user has gone back
    const account = await loading.showWhile(R.string("login_vertifying"), ask, { mayGiveUp });
    life.throwIfAborted();
    if (onComplete?.(account)) return;
    if ((await finishLogin(account, R.string("login_failed"))) === "known") Toast.show(R.string("has_login_succ"));
  } catch (error) {
    await when(() => Util.isAppActive, { signal: life }).catch(() => {});
    if (life.aborted) return;
    loading.close();
    const reason = shownErrorText(error);
    if (reason === undefined) return; // the user has gone back
    Toast.show(reason);
    onError?.(reason);
  }
}

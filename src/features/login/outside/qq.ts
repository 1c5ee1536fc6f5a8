/*
 * Asks the QQ app for permission and turns the access token and openid that it gives into a login
 * request.
 */
import { QQApp } from "../../../link/outsideApps";
import { type ProviderLoginRequest, qqLoginRequest } from "../loginApi";
import { R } from "../R";
import type { LoginProvider } from "./loginWithProvider";
import { untilLoginAbandoned } from "./untilLoginAbandoned";

async function askQQ(): Promise<ProviderLoginRequest> {
  const { message, accessToken, openid } = await QQApp.login();
  // If either value is missing, QQ's own message becomes the error's text.
  if (!accessToken || !openid) throw new Error(message);
  return qqLoginRequest(accessToken, openid);
}

export const qq: LoginProvider = {
  get missing() {
    return R.string("need_install_qq_first");
  },
  get starting() {
    return R.string("qq_is_starting");
  },
  isInstalled: QQApp.isInstalled,
  // The first outcome wins: QQ's answer, or an error without text a second after the user's
  // return.
  authorize: (life) =>
    new Promise((done, fail) => {
      askQQ().then(done, fail);
      untilLoginAbandoned(life).then(() => fail(new Error()), fail);
    }),
};

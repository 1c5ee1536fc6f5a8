/*
 * Asks the WeChat app for permission and turns the code in its response into a login request.
 */
import { WechatApp } from "../../../link/outsideApps";
import { wechatLoginRequest } from "../loginApi";
import { R } from "../R";
import type { LoginProvider } from "./loginWithProvider";
import { untilLoginAbandoned } from "./untilLoginAbandoned";

export const wechat: LoginProvider = {
  get missing() {
    return R.string("need_install_wecaht_first");
  },
  get starting() {
    return R.string("wechat_is_starting");
  },
  isInstalled: WechatApp.isInstalled,
  authorize: (life) =>
    new Promise((done, fail) => {
      const state = crypto.randomUUID();
      let doubt = "";
      // A response with another state does not settle the promise, so the right one can still
      // arrive. Its text is shown only if the wait ends without one.
      const listening = WechatApp.listen((answer) => {
        // a response to another request could log the user in to a stranger's account
        if (answer.state !== state) doubt = R.string("login_untrusted");
        else if (answer.errCode) fail(new Error());
        else done(wechatLoginRequest(answer.code));
      }, life);
      // Listening must have begun before the request goes out, or a quick response could be
      // missed.
      listening.then(() => WechatApp.sendAuth({ scope: "snsapi_userinfo", state })).catch(fail);
      untilLoginAbandoned(life).then(() => fail(new Error(doubt)), fail);
    }),
};

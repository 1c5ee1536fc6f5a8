import { QQApp } from "../../../link/outsideApps";
import { type Grant, qqGrant } from "../loginApi";
import { R } from "../R";
import type { OutsideApp } from "./loginOutside";
import { unanswered } from "./unanswered";

async function askQQ(): Promise<Grant> {
  const { message, accessToken, openid } = await QQApp.login();
  if (!accessToken || !openid) throw new Error(message);
  return qqGrant(accessToken, openid);
}

export const qq: OutsideApp = {
  get missing() {
    return R.string("need_install_qq_first");
  },
  get starting() {
    return R.string("qq_is_starting");
  },
  isInstalled: QQApp.isInstalled,
  authorize: (life) =>
    new Promise((done, fail) => {
      askQQ().then(done, fail);
      unanswered(life).then(() => fail(new Error()), fail);
    }),
};

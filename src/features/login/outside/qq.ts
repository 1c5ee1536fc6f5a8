import { QQApp } from "../../../link/outsideApps";
import { R } from "../R";
import { comeBack } from "./comeBack";
import type { OutsideApp } from "./loginOutside";

async function askQQ(): Promise<string> {
  const { message, accessToken, openid } = await QQApp.login();
  if (!accessToken || !openid) throw new Error(message);
  return `account/qqLogin?v=1&t=${encodeURIComponent(accessToken)}&o=${encodeURIComponent(openid)}`;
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
      comeBack(life).then(() => fail(new Error()), fail);
    }),
};

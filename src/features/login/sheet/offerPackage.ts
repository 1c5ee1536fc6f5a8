/*
 * Loads the gifts and the page for them, then pushes that page for a visitor who is not logged in.
 */
import { Config } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";
import { Session } from "../../../base/session/Session";
import { loadPack } from "../../../kit/prize/packApi";
import { prepareScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";

declare module "../../../base/phone/Config" {
  interface Settings {
    "New.User.Package.showed": string;
  }
}

/** Shows a visitor who left the sheet what waits for him. Once, on each phone. */
export async function offerPackage({ wechat = false, qq = false }: { wechat?: boolean; qq?: boolean } = {}) {
  // This is a function because the login state and the flag can change during the load, so both
  // are read again afterwards.
  const mayShow = () => !Session.isLogined && !Config.get("New.User.Package.showed") && !Util.isAndroidVerify;
  if (!mayShow()) return;
  const [gifts] = await Promise.all([loadPack(), prepareScreen("/loginPackage")]);
  // An empty pack leaves the flag unset, so a later call can try again.
  if (!gifts.length || !mayShow()) return;
  Config.set("New.User.Package.showed", "1").catch(reportError);
  stack.push("/loginPackage", { gifts, wechat, qq });
}

import { Config, setting } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";
import { Session } from "../../../base/session/Session";
import { loadWelcomePack } from "../../../kit/prize/welcomePackApi";
import { preloadScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { watchIfUserStays } from "../../../toolkit/watchIfUserStays";

const isShown = setting("New.User.Package.showed", { of: "phone", secret: false });

/**
 * Shows the gifts for a new account to a visitor who left the login sheet. Only once on each phone, and not
 * over what he has opened meanwhile.
 */
export async function offerWelcomeGifts({ wechat = false, qq = false }: { wechat?: boolean; qq?: boolean } = {}) {
  const mayShow = () => !Session.isLogined && !Config.get(isShown) && !Util.isAndroidVerify;
  if (!mayShow()) return;
  const isThere = watchIfUserStays();
  const [gifts] = await Promise.all([loadWelcomePack(), preloadScreen("/loginPackage")]);
  if (!gifts.length || !mayShow() || !isThere()) return;
  Config.set(isShown, "1");
  stack.push("/loginPackage", { gifts, wechat, qq });
}

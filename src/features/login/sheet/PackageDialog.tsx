/*
 * Shows the gifts for a new account in a card, with buttons to register. The args of the stack
 * entry decide which app buttons appear, while the phone button needs no condition. The entry
 * closes on "event.login", after a failed login with an app, or as soon as the phone login is
 * chosen.
 */
import { observer } from "mobx-react-lite";
import { eventCenter } from "../../../base/events";
import { getManager } from "../../../base/managers";
import { Util } from "../../../base/phone/Util";
import { reportStatistics } from "../../../base/reports/reports";
import type { Gifts } from "../../../kit/prize/Gifts";
import { PrizeCard } from "../../../kit/prize/PrizeCard";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { loginWithProvider } from "../outside/loginWithProvider";
import { R } from "../R";
import { LoginWayButton } from "./LoginWayButton";

type Package = Entry<{ gifts: Gifts[]; wechat: boolean; qq: boolean }>;

/**
 * Returns the entry itself as the model, so the view reads `args` and `close` straight from it.
 * The view calls `close` detached, so it must not depend on `this`.
 */
export function open(entry: Package) {
  entry.dismissible = false;
  entry.ground = "none";
  eventCenter.addListener("event.login", () => entry.close(), entry.life);
  return entry;
}

/** Shows the gifts that a new account gets, and the ways to register. */
export const View = observer(function PackageDialog({ model: { args, close } }: { model: Package }) {
  // Makes the tap handler for one app. The card stays open while that login runs.
  const outside = (app: "wechat" | "qq") => () => {
    loginWithProvider(app, { onError: () => close() });
    reportStatistics(`login.${app}.click`);
  };
  const phone = () => {
    close();
    getManager("login").openPhoneLogin({ title: R.string("you_havent_login") });
    reportStatistics("login.phone.click");
  };
  // The number is fixed text and is not computed from `args.gifts`.
  const note = (
    <>
      <b>399</b>
      {Util.coin + R.string("login_gift_packs")}
    </>
  );
  return (
    <PrizeCard title={R.string("new_register_account_enjoy")} note={note} gifts={args.gifts} onClose={() => stack.back()}>
      {args.wechat && (
        <LoginWayButton picture="login_wechat.svg" name={R.string("common_string_wechat")} onTap={outside("wechat")} />
      )}
      {args.qq && <LoginWayButton picture="login_qq.svg" name="QQ" onTap={outside("qq")} />}
      <LoginWayButton picture="login_phone.svg" name={R.string("login_by_phone")} onTap={phone} />
    </PrizeCard>
  );
});

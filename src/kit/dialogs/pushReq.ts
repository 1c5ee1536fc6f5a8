import { clock } from "../../base/clock";
import { Config, setting } from "../../base/phone/Config";
import { Permission, Permissions } from "../../link/Permissions";
import { ConfirmDialog } from "./ConfirmDialog";
import { R } from "./R";

/** When the user was last asked to allow notifications, in milliseconds. */
const lastAsked = setting("ios.message.purview", { of: "phone", secret: false });

const day = 86_400_000;

/** Asks the user to allow notifications, at most once a day. From the second time on, a dialog of the app asks first. */
export async function pushReq(text = R.string("notify_you_when_receive")) {
  if (await Permissions.checkPermission(Permission.Push)) return;
  const last = Config.getInt(lastAsked);
  if (clock.isNear(last, day)) return;
  Config.set(lastAsked, `${clock.now}`);
  if (last) {
    const question = { title: R.string("base_notify_yes"), text, positive: "OK", negative: R.string("base_no_notify") };
    if (!(await ConfirmDialog.show(question))) return;
  }
  const status = await Permissions.requestPermission(Permission.Push);
  if (last && status !== "authorized") await Permissions.openSettings();
}

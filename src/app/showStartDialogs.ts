import { getManager } from "../base/managers";
import { Config, setting } from "../base/phone/Config";
import { toInt } from "../base/read";
import { Session } from "../base/session/Session";
import { pendingInterestsKey } from "../features/login/profile/pendingInterestsKey";
import { askToRate } from "../kit/orders/askToRate";
import { LicenseDialog } from "../kit/terms/LicenseDialog";
import { Location } from "../link/Location";
import { Permission, Permissions } from "../link/Permissions";
import { stack } from "../toolkit/stack";
import { watchIfUserStays } from "../toolkit/watchIfUserStays";
import { loadUnratedOrder } from "./appApi";
import { loadAccountAtStart } from "./loadAccountAtStart";

const isAskedFor = (uid: number) => setting(`safe_mobile_dialog_show_${uid}`, { of: "phone", secret: false });

/** Continues the onboarding of a new account where the user left it. */
async function completeProfile() {
  if (!Session.isLogined) return;
  const hasTold = Config.getInt(pendingInterestsKey) === Session.uid;
  // loads the account again, as the service may have stored the interests although the response was lost
  if (Session.role === "REG" && hasTold) await loadAccountAtStart();
  if (Session.isNewcomer) await getManager("login").openLoginProfile();
  else if (hasTold) await stack.push("/intersetSet", {});
}

/** Asks for a second phone number, which can restore a lost account. Each account is asked once per device. */
export async function offerSafeMobile() {
  if (!Session.isLogined) return;
  const isThere = watchIfUserStays();
  const account = await loadAccountAtStart();
  const asked = isAskedFor(toInt(account?.uid));
  if (!account || account._safemobile || Config.get(asked) || !isThere()) return;
  Config.set(asked, "true");
  await getManager("settings").openBindSafeMobileDialog();
}

/** Offers to rate the newest finished order without a rating, first of those that the user fulfilled as a companion. */
export async function offerEvaluation() {
  if (!Session.isLogined) return;
  const isThere = watchIfUserStays();
  const order = await loadUnratedOrder();
  if (isThere()) await askToRate(order);
}

/** Updates the phone's location: the lists of people nearby start with the last known one. */
async function locate() {
  await Permissions.requestPermission(Permission.WhenInUseLocation);
  await Location.updateLocation();
}

/** Shows a dialog only if the first page is visible. Elsewhere it would interrupt the user, so it waits for the next start. */
const atHome = (question: () => Promise<void>) => async () =>
  void (stack.page?.name === "/" && !stack.isShut && (await question()));

/** Shows one dialog after another. A dialog that fails is shown at the next start. */
export async function showStartDialogs() {
  const { uid } = Session;
  /** Skips a dialog if another account has logged in since. */
  const ofAccount = (question: () => Promise<void>) => async () => void (uid === Session.uid && (await question()));
  const account = [completeProfile, atHome(offerSafeMobile), atHome(offerEvaluation)].map(ofAccount);
  for (const question of [LicenseDialog.show, ...account, locate]) {
    await question().catch((error) => console.warn("A question has to wait", error));
  }
}

import { getManager, hasManager } from "../base/managers";
import { Config, setting } from "../base/phone/Config";
import { toInt } from "../base/read";
import { Session } from "../base/session/Session";
import { pendingInterestsKey } from "../features/login/profile/pendingInterestsKey";
import { askToRate } from "../kit/orders/askToRate";
import { LicenseDialog } from "../kit/terms/LicenseDialog";
import { Location } from "../link/Location";
import { Permission, Permissions } from "../link/Permissions";
import { stack } from "../toolkit/stack";
import { watchUserPlace } from "../toolkit/watchUserPlace";
import { accountAtStart } from "./accountAtStart";
import { loadUnrated } from "./appApi";

const isAskedFor = (uid: number) => setting(`safe_mobile_dialog_show_${uid}`, { of: "phone", secret: false });

/** A new account goes on with its first steps where it was. */
async function completeProfile() {
  if (!Session.isLogined) return;
  const hasTold = Config.getInt(pendingInterestsKey) === Session.uid;
  if (Session.role === "REG" && hasTold) await accountAtStart(); // what he told may have arrived, and only its answer got lost
  if (Session.isNewcomer) await getManager("login").openLoginProfile();
  else if (hasTold) await stack.push("/intersetSet", {});
}

/** A second number brings a lost account back. Each account is asked once on a device. */
export async function offerSafeMobile() {
  if (!Session.isLogined || !hasManager("settings", "openBindSafeMobileDialog")) return;
  const isThere = watchUserPlace();
  const account = await accountAtStart();
  const asked = isAskedFor(toInt(account?.uid));
  if (!account || account._safemobile || Config.get(asked) || !isThere()) return;
  Config.set(asked, "true");
  await getManager("settings").openBindSafeMobileDialog();
}

/** The newest finished order that nobody has rated; as a companion first. */
export async function offerEvaluation() {
  if (!Session.isLogined || !hasManager("order", "openEvaluate")) return;
  const isThere = watchUserPlace();
  const order = await loadUnrated();
  if (isThere()) await askToRate(order);
}

/** The lists of people nearby begin with the last place that is known. */
async function locate() {
  await Permissions.requestPermission(Permission.WhenInUseLocation);
  await Location.updateLocation();
}

/** Over a game or a chat that was loaded anew, or whatever one has begun before the answer came, it would be in the way: the next start asks. */
const atHome = (question: () => Promise<void>) => async () =>
  void (stack.page?.name === "/" && !stack.isShut && (await question()));

/** One after the other, so that no question hides another. One that fails is asked at the next start. */
export async function askAtStart() {
  const { uid } = Session;
  /** Who logs in only now has his first steps before him. */
  const ofAccount = (question: () => Promise<void>) => async () => void (uid === Session.uid && (await question()));
  const account = [completeProfile, atHome(offerSafeMobile), atHome(offerEvaluation)].map(ofAccount);
  for (const question of [LicenseDialog.show, ...account, locate]) {
    await question().catch((error) => console.warn("A question has to wait", error));
  }
}

import { reaction } from "mobx";
import { getManager } from "../base/managers";
import { Config } from "../base/phone/Config";
import { LocalStorage } from "../base/phone/LocalStorage";
import { deviceSlot } from "../base/phone/platform";
import { followDomainMove } from "../base/requests/mainDomain";
import { Session } from "../base/session/Session";
import { startWorker } from "../device/background";
import { completeNativeSides } from "../device/channel";
import "../features/duel/hearInvitations";
import "../kit/dialogs/freePlace";
import { prepareSection } from "../kit/page/LazySection";
import { checkUpgrade, offerNewBuild } from "../kit/upgrade/offerUpgrade";
import { Agora } from "../link/Agora";
import { CachedNames } from "../link/CachedNames";
import { Im } from "../link/im/Im";
import { VqWebSocket } from "../link/VqWebSocket";
import { cacheBuildFiles } from "../toolkit/cacheBuildFiles";
import { preloadScreen } from "../toolkit/PageStack";
import "../toolkit/runWithPulse.css";
import { sleep } from "../toolkit/timers";
import { showStartDialogs } from "./showStartDialogs";
import "./afterLogin";
import { registerOtherNativeSides } from "./otherNativeSides";
import { R } from "./R";
import { isNewestPage, leaveReplacedPage, watchForNewerPage } from "./replacedPage";
import { reportStart } from "./reportStart";
import "./presence";
import "./listeners/handleNewMessage";
import "./listeners/obeyCommands";
import { warnOfStorageLoss } from "./listeners/warnOfStorageLoss";
import { minimizeOnBack } from "./minimizeOnBack";
import "./tellKicked";

/** Starts everything that the first screen does not need. Loaded as a separate chunk once that screen is drawn. */
export async function afterFirstScreen() {
  registerOtherNativeSides();
  endLastVoice();
  completeNativeSides();
  if (!isNewestPage()) return leaveReplacedPage();
  VqWebSocket.instance.open();
  void CachedNames.instance;
  minimizeOnBack().catch(reportError);
  new Image().src = R.imagePath("nodata.png"); // preloaded, since it is shown when the connection is lost
  const taking = new AbortController();
  watchForNewerPage(taking.signal);
  startWorker(deviceSlot, { moved: leaveReplacedPage, lost: warnOfStorageLoss });
  reaction(
    () => Config.isFull,
    (isFull) => isFull && warnOfStorageLoss("full"),
    { fireImmediately: true },
  );
  LocalStorage.init()
    .catch(reportError)
    .finally(() => taking.abort());
  Im.init();
  reportStart();
  followDomainMove().catch(reportError);
  cacheBuildFiles(offerNewBuild).catch(reportError);
  checkUpgrade().catch((error) => console.warn("Nobody knows of a newer package", error));
  getManager("login").expireSentCode();
  getManager("chat").init({ showOrder: false });
  if (Session.isLogined) getManager("settings").initJuvenilesMode();
  const answered = showStartDialogs(); // begins at once, before the user does something that the dialogs would interrupt
  await sleep(900);
  if (Session.isLogined) getManager("pay").checkPayments();
  await prepareTaps();
  await answered;
}

/** Leaves the voice channel of an earlier page. A phone may drop that page, while its native voice engine stays in the room. */
function endLastVoice() {
  Agora.destroy().catch(() => {});
  Agora.setKeepScreenOn(false).catch(() => {});
}

/** Preloads the code of the likeliest first taps. What fails to load is fetched by the tap itself. */
async function prepareTaps() {
  if (!Session.isLogined) await preloadScreen("/loginSheet"); // most taps of a guest lead to the login
  await preloadScreen("/room");
  for (const place of ["message", "message/message", "discovery", "mine"] as const) await prepareSection(place).catch(() => {});
  // the profile, which many pages open, and pages that the tabs open: a page that still loads would slide in blank
  for (const name of ["/image", "/userChat", "/listTab", "/balance", "/vip", "/setting"] as const) await preloadScreen(name);
}

import { System } from "../../base/phone/System";
import { PayWebview } from "../../link/PayWebview";
import { UrlLauncher } from "../../link/UrlLauncher";
import { waitForAppReturn } from "../../link/waitForAppReturn";
import { sleep } from "../../toolkit/timers";
import { R } from "./R";
import { raceAndAbort } from "./raceAndAbort";
import { type Payment, untilPaymentEnded } from "./untilPaymentEnded";

const isPayApp = (address: string) => /^(alipays?|weixin):/.test(address);

export interface Visit {
  token: string;
  way: string;
  payment: Payment;
  /** The payment app has the screen. */
  onOpened(): void;
}

/** The payment page was not opened: its token still opens it. */
export class NotOpened extends Error {}

/** Where the service's page leads: the address of the payment app. Empty: the page goes there by itself. */
function findApp(url: string, life: AbortSignal): Promise<string> {
  const found = (own: AbortSignal) =>
    new Promise<string>((done, fail) => {
      PayWebview.onUrlChanged((address) => isPayApp(address) && done(address), own).catch(fail);
      PayWebview.onError((message) => fail(new Error(message)), own).catch(fail);
      PayWebview.launch(url).then(
        (goesItself) => goesItself && done(""),
        () => fail(new NotOpened(R.string("failed_retry"))),
      );
    });
  const late = async (own: AbortSignal) => {
    await sleep(6000, own);
    throw new Error(R.string("h5_socket_timeout"));
  };
  return raceAndAbort(life, found, late);
}

async function openApp(address: string) {
  const name = R.string(address.startsWith("weixin") ? "string_wechat" : "alipay");
  if (address.startsWith("weixin") && !(await UrlLauncher.canLaunch(address))) {
    throw new Error(R.string("failed_hasnt_install", name));
  }
  await UrlLauncher.launch(address).catch(() => {
    throw new Error(R.string("failed_retry"));
  });
}

/** Done when the user may have paid: he is back, or the service says so. An error tells why no app came up. */
export async function visitPayApp({ token, way, payment, onOpened }: Visit, life: AbortSignal) {
  const url = `${System.payDomain}web/pay/?token=${token}&way=${way}`; // some services escape it themselves
  const visit = async (own: AbortSignal) => {
    const back = waitForAppReturn(own); // a phone may hide us before the launch answers
    back.catch(() => {});
    const address = await findApp(url, own);
    if (address) await openApp(address);
    onOpened();
    await back;
  };
  await raceAndAbort(life, visit, (own) => untilPaymentEnded(payment, own));
}

import { System } from "../../base/phone/System";
import { PayWebview } from "../../link/PayWebview";
import { UrlLauncher } from "../../link/UrlLauncher";
import { waitForAppReturn } from "../../link/waitForAppReturn";
import { sleep } from "../../toolkit/timers";
import { R } from "./R";
import { raceAndAbort } from "./raceAndAbort";
import { type Payment, untilPaymentEnded } from "./untilPaymentEnded";

const isPayApp = (address: string) => /^(alipays?|weixin):/.test(address);

export interface PaymentAppArgs {
  token: string;
  way: string;
  payment: Payment;
  /** Called when the payment app has the screen. */
  onOpened(): void;
}

/** Thrown if the payment page did not open. Its token is still valid. */
export class PaymentPageError extends Error {}

/** Finds the address of the payment app that the service's page leads to. Empty: the page opens the app by itself. */
function findApp(url: string, life: AbortSignal): Promise<string> {
  const found = (own: AbortSignal) =>
    new Promise<string>((done, fail) => {
      PayWebview.onUrlChanged((address) => isPayApp(address) && done(address), own).catch(fail);
      PayWebview.onError((message) => fail(new Error(message)), own).catch(fail);
      PayWebview.launch(url).then(
        (goesItself) => goesItself && done(""),
        () => fail(new PaymentPageError(R.string("failed_retry"))),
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

/** Resolves when the user is back or the service reports the end. An error tells why no payment app opened. */
export async function openPaymentApp({ token, way, payment, onOpened }: PaymentAppArgs, life: AbortSignal) {
  const url = `${System.payDomain}web/pay/?token=${token}&way=${way}`; // not escaped, as some services send an escaped token
  const visit = async (own: AbortSignal) => {
    const back = waitForAppReturn(own); // listens before the launch, because a phone may hide the page before the launch responds
    back.catch(() => {});
    const address = await findApp(url, own);
    if (address) await openApp(address);
    onOpened();
    await back;
  };
  await raceAndAbort(life, visit, (own) => untilPaymentEnded(payment, own));
}

import { System } from "../../base/phone/System";
import { PayWebview, UrlLauncher } from "../../link/PayWebview";
import { untilBack } from "../../link/untilBack";
import { sleep } from "../../toolkit/timers";
import { completed } from "./completed";
import { firstOf } from "./firstOf";
import { R } from "./R";

const isPayApp = (address: string) => /^(alipays?|weixin):/.test(address);

export interface Visit {
  token: string;
  way: string;
  /** The payment's number. */
  id: number;
  /** The payment app has the screen. */
  onOpened(): void;
}

/** Where the service's page leads: the address of the payment app. */
async function findApp(url: string, life: AbortSignal): Promise<string> {
  const found = (own: AbortSignal) =>
    new Promise<string>((done, fail) => {
      PayWebview.onUrlChanged((address) => isPayApp(address) && done(address), own);
      PayWebview.launch(url).catch(fail);
    });
  const late = async (own: AbortSignal) => {
    await sleep(6000, own);
    throw new Error(R.string("h5_socket_timeout"));
  };
  try {
    return await firstOf(life, found, late);
  } finally {
    PayWebview.close().catch(reportError);
  }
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
export async function visitPayApp({ token, way, id, onOpened }: Visit, life: AbortSignal) {
  const url = `${System.payDomain}web/pay/?token=${encodeURIComponent(token)}&way=${way}`;
  await firstOf(life, async (own) => {
    const back = untilBack(own); // a phone may hide us before the launch answers
    back.catch(() => {});
    await openApp(await findApp(url, own));
    onOpened();
    await Promise.race([back, completed(id, own)]);
  });
}

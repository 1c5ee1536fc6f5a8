import { eventCenter } from "../../base/events";
import { toInt, toMap } from "../../base/read";
import { System } from "../../base/System";
import { ConfirmDialog } from "../../kit/ConfirmDialog";
import { comeBack } from "../../link/comeBack";
import { PayWebview, UrlLauncher } from "../../link/PayWebview";
import { joined } from "../../toolkit/signals";
import { sleep } from "../../toolkit/timers";
import { R } from "./R";

const isPayApp = (address: string) => /^(alipays?|weixin):/.test(address);

interface Visit {
  token: string;
  way: string;
  /** The payment's number: a push that tells of another one is not for us. */
  id: number;
  /** The payment app has the screen. */
  onOpened(): void;
}

/** Where the service's page leads: the address of the payment app. */
async function findApp(url: string, life: AbortSignal): Promise<string> {
  const end = new AbortController();
  const own = joined(life, end.signal);
  try {
    return await new Promise<string>((found, fail) => {
      PayWebview.onUrlChanged((address) => isPayApp(address) && found(address), own);
      PayWebview.launch(url).catch(fail);
      sleep(6000, own).then(() => fail(new Error(R.string("h5_socket_timeout"))), fail);
    });
  } finally {
    end.abort();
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

const completed = (id: number, life: AbortSignal) =>
  new Promise<void>((done) => {
    const hear = ({ name, data }: { name: string; data: unknown }) =>
      name === "pay.complete" && toInt(toMap(data).pid) === id && done();
    eventCenter.addListener("Websocket.Event.Message", hear, life);
  });

/** Done when the user may have paid: he is back, or the service says so. An error without a text means that he gave up. */
export async function visitPayApp({ token, way, id, onOpened }: Visit, life: AbortSignal) {
  const url = `${System.payDomain}web/pay/?token=${encodeURIComponent(token)}&way=${way}`;
  const back = comeBack(life); // a phone may hide us before the launch answers
  back.catch(() => {});
  for (;;) {
    try {
      await openApp(await findApp(url, life));
      break;
    } catch (error) {
      life.throwIfAborted();
      onOpened();
      const text = error instanceof Error ? error.message : "";
      const again = {
        title: R.string("something_went_wrong"),
        text,
        negative: R.string("h5_abandon"),
        positive: R.string("try_again"),
      };
      if (!(await ConfirmDialog.show({ ...again, isBarrierDismissible: false }))) throw new Error(R.string("has_cancel"));
    }
  }
  onOpened();
  await Promise.race([back, completed(id, life)]);
}

import { makeAutoObservable } from "mobx";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { frameHostUrl } from "../../../kit/web/IframePage";
import { WebPageSequence } from "../../../kit/web/WebPageSequence";
import { PayWebview } from "../../../link/PayWebview";
import { UrlLauncher } from "../../../link/UrlLauncher";
import type { Entry } from "../../../toolkit/PageStack";
import { runAfter, sleep } from "../../../toolkit/timers";
import { R } from "../R";

const isAlipay = (url: string) => url.startsWith("alipays:");

/** Shows the service's page that leads to Alipay, often through a page that can't be shown in an iframe. */
export class AlipayAuthModel {
  readonly frame: WebPageSequence;
  /** Whether to show a button that opens Alipay, because browsers open a window only after a tap. */
  needsTap = false;
  readonly leave: AsyncAction<[url?: string]>;

  constructor({ args: { html }, life, close }: Entry<{ html: string }>) {
    makeAutoObservable(this, { frame: false, leave: false }, { autoBind: true });
    this.leave = new AsyncAction(async (url = "") => {
      const way = isAlipay(url) ? UrlLauncher.launch(url).then(() => true) : PayWebview.launch(frameHostUrl(), html);
      const hasLeft = await way.catch(this.fail);
      if (!hasLeft) return; // in the phone app `onUrlChanged` reports later where the page leads
      await sleep(300, life);
      close();
    });
    const place = { url: frameHostUrl(), html, schemes: ["http:", "https:", "alipays:"], forms: true };
    const handleMessage = (is: string, text: string) => {
      if (is === "link") this.leave.run(text);
      if (is === "begun") runAfter(2000, life, this.askForTap);
    };
    this.frame = new WebPageSequence(life, async () => place, handleMessage);
    PayWebview.onUrlChanged((url) => isAlipay(url) && this.leave.run(url), life).catch(reportError);
  }

  private askForTap() {
    this.needsTap = true;
  }

  private fail() {
    if (this.needsTap) throw new Error(R.string("id_blocked"));
    this.askForTap();
  }
}

import { System } from "../../../base/phone/System";
import { Attempt } from "../../../kit/loading/Attempt";
import { framed } from "../../../kit/web/loadPage";
import { UrlLauncher } from "../../../link/PayWebview";
import type { Entry } from "../../../toolkit/PageStack";
import { sleep } from "../../../toolkit/timers";

/** Runs first in the page. Nobody can see where a frame goes, so it tells of the way to Alipay itself. */
const script = `addEventListener("click", (event) => {
  const link = event.target.closest("a[href]");
  if (link?.protocol !== "alipays:") return;
  event.preventDefault();
  parent.postMessage(link.href, "*");
}, true);`;

/** The service's page that leads to Alipay. It closes once Alipay has the screen. */
export class AlipayAuthModel {
  readonly html: string;
  readonly leave: Attempt<[url: string]>;

  constructor(entry: Entry<{ html: string }>) {
    this.html = framed(entry.args.html, System.domain, script);
    this.leave = new Attempt(async (url) => {
      await UrlLauncher.launch(url);
      await sleep(300, entry.life);
      entry.close();
    });
  }

  hear(said: unknown) {
    if (typeof said === "string" && said.startsWith("alipays:")) this.leave.run(said);
  }
}

import { reportEvent } from "../../../base/reports/reports";
import { Session } from "../../../base/session/Session";
import { JsTimer } from "../../../toolkit/timers";
import { type Companion, tellExposed } from "./companionsApi";

const types: Record<string, string> = { new: "exposure_new", old: "exposure_old" };

/** Notes who has been in sight, each one once for each time that the list begins anew. */
export class Exposure {
  #known = new Set<number>();
  /** A fling shows many: they are told together. */
  #waiting: Companion[] = [];

  beginAnew() {
    this.#known.clear();
  }

  see(rows: readonly Companion[]) {
    const fresh = rows.filter(({ uid }) => !this.#known.has(uid));
    if (!fresh.length) return;
    for (const { uid } of fresh) this.#known.add(uid);
    if (!this.#waiting.length) JsTimer.setTimeout(() => this.#tell(), 500);
    this.#waiting.push(...fresh);
  }

  #tell() {
    const seen = this.#waiting.splice(0);
    const uids = seen.map(({ uid }) => uid);
    Session.setBrowseUids(uids).catch(reportError);
    const type = types[Session.userType];
    const exposed = seen.filter(({ inRoom }) => inRoom <= 0).map(({ uid }) => uid);
    if (!type || !exposed.length) return;
    tellExposed(exposed, type);
    reportEvent("expose", { uids: uids.join() });
  }
}

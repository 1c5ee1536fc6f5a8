/*
 * Collects companions that come into sight and reports them in batches. `see` drops those already
 * known and queues the rest, and `#tell` empties the queue 500 ms after its first entry.
 */
import { reportEvent } from "../../../base/reports/reports";
import { loginLife } from "../../../base/session/loginLife";
import { Session } from "../../../base/session/Session";
import { JsTimer } from "../../../toolkit/timers";
import { type Companion, reportExposure } from "./companionsApi";

const types: Record<string, string> = { new: "exposure_new", old: "exposure_old" };

/** Reports the companions that were visible, each once until the list is reloaded. */
export class ExposureReporter {
  #known = new Set<number>();
  /** Companions to report. Sent together, because a quick scroll shows many. */
  #waiting: Companion[] = [];

  /**
   * Forgets who was seen but keeps the queue, so a batch that is already waiting is still sent.
   */
  beginAnew() {
    this.#known.clear();
  }

  see(rows: readonly Companion[]) {
    const fresh = rows.filter(({ uid }) => !this.#known.has(uid));
    if (!fresh.length) return;
    for (const { uid } of fresh) this.#known.add(uid);
    const login = loginLife();
    // Must come before the push: only an empty queue starts a timer, and later rows join that
    // batch.
    if (!this.#waiting.length) JsTimer.setTimeout(() => this.#tell(login), 500);
    this.#waiting.push(...fresh);
  }

  #tell(login: AbortSignal) {
    const seen = this.#waiting.splice(0);
    // The queue is already emptied here, so a batch from an ended login is dropped, not kept for
    // the next.
    if (login.aborted) return;
    const uids = seen.map(({ uid }) => uid);
    Session.setBrowseUids(uids).catch(reportError);
    const type = types[Session.userType];
    const exposed = seen.filter(({ inRoom }) => inRoom <= 0).map(({ uid }) => uid);
    if (!type || !exposed.length) return;
    reportExposure(exposed, type);
    reportEvent("expose", { uids: uids.join() });
  }
}

import { eventCenter } from "../../base/events";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";
import { Query } from "../../kit/loading/Query";
import { type DiscoveryItem, loadDiscoveryItems } from "./discoveryApi";
import { openerOf } from "./openerOf";

export type DiscoveryRow = DiscoveryItem & { open(): unknown };

/** The rows of the discovery tab, and what each of them opens. */
export class DiscoveryModel {
  readonly rows: Query<DiscoveryRow[]>;

  constructor(life: AbortSignal) {
    this.rows = new Query(life, async (signal) => {
      const items = await loadDiscoveryItems(signal);
      return items.filter(({ name }) => name !== "active" || !Util.isVerify).map((item) => ({ ...item, open: openerOf(item) }));
    });
    eventCenter.addListener("event.login", this.rows.reload, life);
    eventCenter.addListener("System.Verify.Changed", this.rows.reload, life);
  }

  reload = () => this.rows.refresh();

  /** Whether there is an activity that the user has not opened yet. */
  get hasNews() {
    return !Util.isVerify && Session.getInt("_banner") > Session.getInt("banner.point");
  }
}

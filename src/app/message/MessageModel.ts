import { makeAutoObservable, runInAction } from "mobx";
import { getManager, hasManager } from "../../base/managers";
import { loadRedpoints, seeFans } from "./messageApi";

export const sections = ["message", "friend", "follow", "fans", "group"] as const;
export type Section = (typeof sections)[number];

/** Who wrote, and whom one knows. */
export class MessageModel {
  at: Section = "message";
  fleet = 0;
  follow = 0;
  readonly #life: AbortSignal;

  constructor(life: AbortSignal) {
    this.#life = life;
    makeAutoObservable(this, {}, { autoBind: true });
    this.reload();
  }

  /** One line at a time; the fans come first. */
  get tip(): "fans" | "fleet" | undefined {
    if (this.follow > 0) return "fans";
    return this.fleet > 0 && hasManager("fleet") ? "fleet" : undefined;
  }

  select(section: Section) {
    this.at = section;
  }

  /** A failure leaves what was known. */
  async reload() {
    const news = await loadRedpoints(this.#life).catch(() => undefined);
    if (news) runInAction(() => Object.assign(this, news));
  }

  async openTip() {
    if (this.tip === "fleet") return void getManager("fleet").openFleetValidScreen({ groupId: this.fleet });
    this.at = "fans";
    const seen = await seeFans(this.#life).then(
      () => true,
      () => false,
    );
    if (seen) runInAction(() => (this.follow = 0));
  }
}

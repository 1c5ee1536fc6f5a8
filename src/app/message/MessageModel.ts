import { makeAutoObservable, runInAction } from "mobx";
import { getManager, hasManager } from "../../base/managers";
import { LazySection } from "../../kit/page/LazySection";
import { runAfter } from "../../toolkit/timers";
import { seeFans } from "./messageApi";
import { news } from "./news";

export const messageSections = ["message", "friend", "follow", "fans", "group"] as const;
export type SectionName = (typeof messageSections)[number];

declare module "../../kit/page/LazySection" {
  interface SectionArgs {
    "message/message": undefined;
    "message/friend": undefined;
    "message/follow": undefined;
    "message/fans": undefined;
    "message/group": undefined;
  }
}

/** Who wrote, and whom one knows. */
export class MessageModel {
  at: SectionName = "message";
  fleet = 0;
  follow = 0;
  readonly #life: AbortSignal;
  readonly #seen = new Set<SectionName>();
  readonly #sections = new Map<SectionName, LazySection>();

  constructor(life: AbortSignal) {
    this.#life = life;
    makeAutoObservable(this, { section: false }, { autoBind: true });
    const isNews = !news.known;
    Object.assign(this, news.known);
    const learn = async () => {
      await news.look();
      if (isNews) runInAction(() => Object.assign(this, news.known));
    };
    runAfter(200, life, learn); // its lists come first
  }

  /** One line at a time; the fans come first. */
  get tip(): "fans" | "fleet" | undefined {
    if (this.follow > 0) return "fans";
    return this.fleet > 0 && hasManager("fleet") ? "fleet" : undefined;
  }

  select(name: SectionName) {
    this.at = name;
    if (this.#seen.has(name)) this.#sections.get(name)?.reload();
    this.#seen.add(name);
    if (name !== "fans") return;
    this.follow = 0;
    news.forgetFans();
  }

  /** What its feature has brought, from its first sight on. */
  section(name: SectionName) {
    const section = this.#sections.get(name) ?? new LazySection(`message/${name}`, this.#life, undefined);
    this.#sections.set(name, section);
    return section;
  }

  /** What is learnt now stands there the next time. */
  reload() {
    this.#sections.get(this.at)?.reload();
    Object.assign(this, news.known);
    news.refresh();
  }

  async openTip() {
    if (this.tip === "fleet") {
      await getManager("fleet").openFleetValidScreen({ groupId: this.fleet });
      await news.refresh();
      return runInAction(() => void Object.assign(this, news.known));
    }
    this.#seen.add("fans"); // their list may have been drawn before they came
    this.select("fans");
    seeFans();
  }
}

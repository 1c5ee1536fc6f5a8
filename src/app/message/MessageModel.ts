import { makeAutoObservable, runInAction } from "mobx";
import { getManager } from "../../base/managers";
import { LazySection } from "../../kit/page/LazySection";
import { runAfter } from "../../toolkit/timers";
import { markFansSeen } from "./messageApi";
import { messageHints } from "./messageHints";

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

/** The message tab: conversations, friends, follows, fans and groups. */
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
    const isNews = !messageHints.known;
    Object.assign(this, messageHints.known);
    const learn = async () => {
      await messageHints.look();
      if (isNews) runInAction(() => Object.assign(this, messageHints.known));
    };
    runAfter(200, life, learn); // waits, so that the visible list loads first
  }

  /** The tip above the lists: new fans, or else applicants to the user's family. */
  get tip(): "fans" | "fleet" | undefined {
    if (this.follow > 0) return "fans";
    return this.fleet > 0 ? "fleet" : undefined;
  }

  select(name: SectionName) {
    this.at = name;
    if (this.#seen.has(name)) this.#sections.get(name)?.reload();
    this.#seen.add(name);
    if (name !== "fans") return;
    this.follow = 0;
    messageHints.forgetFans();
  }

  /** The list that the section's feature registered, created when it is first shown. */
  section(name: SectionName) {
    const section = this.#sections.get(name) ?? new LazySection(`message/${name}`, this.#life, undefined);
    this.#sections.set(name, section);
    return section;
  }

  /** Reloads the visible list. The tip shows the known numbers at once, and newer ones after the next reload. */
  reload() {
    this.#sections.get(this.at)?.reload();
    Object.assign(this, messageHints.known);
    messageHints.refresh();
  }

  async openTip() {
    if (this.tip === "fleet") {
      await getManager("fleet").openFleetValidScreen({ groupId: this.fleet });
      await messageHints.refresh();
      return runInAction(() => void Object.assign(this, messageHints.known));
    }
    this.#seen.add("fans"); // makes `select` reload the list, which may have been loaded before these fans came
    this.select("fans");
    markFansSeen();
  }
}

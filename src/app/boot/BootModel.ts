import { makeAutoObservable, observable } from "mobx";
import { type EventMap, eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { Util } from "../../base/phone/Util";
import { oneOf } from "../../base/read";
import { appNavigatorObserver } from "../../base/reports/appNavigatorObserver";
import { reportEvent } from "../../base/reports/reports";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { keepFresh } from "../../kit/loading/keepFresh";
import { LazySection } from "../../kit/page/LazySection";
import type { Entry } from "../../toolkit/PageStack";
import { runAfter } from "../../toolkit/timers";
import { Unread } from "../Unread";
import { type MainTabName, needsLogin, type TabPage, tabNames } from "./tabs";

declare module "../../base/events" {
  interface EventMap {
    /** The index of the tab that shows after a tap, also if the tap was refused. */
    "HomeTab.Changed": number;
    "On.Tab.Changed": undefined;
  }
}

/** The key of the tab to open after the page reloads. */
const lastTab = "quorin.tab";

/** Whether the notice about a login on another phone is open. The notice itself leads to the login. */
export const otherLoginNotice = { isOpen: false };

/** The first page, below all others: four tabs, and the app's reactions to a lost login. */
export class BootModel {
  chosen = oneOf(tabNames, sessionStorage.getItem(lastTab), "home");
  readonly pages = observable.map<MainTabName, TabPage>({}, { deep: false });
  readonly unread: Unread;

  constructor(readonly entry: Entry<object>) {
    this.unread = new Unread(entry.life);
    makeAutoObservable(this, { entry: false, unread: false, pages: false }, { autoBind: true });
    if (needsLogin(this.chosen) && !Session.isLogined) this.chosen = "home";
    // always opened: the home tab also loads whether store reviewers use this build
    this.#visit("home");
    if (this.chosen !== "home") this.#visit(this.chosen);
    keepFresh(entry, () => this.at !== "home" && this.pages.get(this.at)?.reload()); // the home tab polls its rooms itself
    this.#on("System.Need.Login", this.askLogin);
    this.#on("Login.Refused", Toast.show);
    this.#on("event.logout", this.forget);
  }

  /** The visible tabs. Store reviewers do not see the discovery tab. */
  get names(): readonly MainTabName[] {
    return tabNames.filter((name) => name !== "discovery" || !Util.isAndroidVerify);
  }

  get at(): MainTabName {
    return this.names.includes(this.chosen) ? this.chosen : "home";
  }

  tap(name: MainTabName) {
    const [to, from] = [this.names.indexOf(name), this.names.indexOf(this.at)];
    const refused = needsLogin(name) && !Session.isLogined;
    runAfter(100, this.entry.life, () => {
      appNavigatorObserver.onTabIndexChange(to, from); // reports wait until the page is drawn
      if (!refused) reportEvent("index", { iblk: "tab", inum: to + 1, iid: to + 1 });
    });
    eventCenter.emit("HomeTab.Changed", refused ? from : to);
    if (refused) return void getManager("login").show({ next: () => this.tap(name) });
    const known = this.pages.get(name);
    this.chosen = name;
    sessionStorage.setItem(lastTab, name);
    if (known) known.reload();
    else this.#visit(name);
    eventCenter.emit("On.Tab.Changed");
    if (known && name === "message") import("../../kit/dialogs/pushReq").then(({ pushReq }) => pushReq()).catch(reportError);
  }

  /** Listens only on the newest first page: a change of the service's domain opens a second one above the old one. */
  #on<Name extends keyof EventMap>(name: Name, act: (data: EventMap[Name]) => unknown) {
    const { stack, life } = this.entry;
    const isNewest = () => stack.entries.findLast((entry) => entry.name === "/") === this.entry;
    eventCenter.addListener(name, (data) => void (isNewest() && act(data)), life);
  }

  #visit(name: MainTabName) {
    this.pages.set(name, new LazySection(name, this.entry.life, this));
  }

  /** Opens the login, unless it is already open: the late refusal of an earlier request must not restart it. */
  askLogin() {
    const { stack } = this.entry;
    if (otherLoginNotice.isOpen || stack.entries.some(({ name }) => name.startsWith("/login"))) return;
    const { link } = stack;
    stack.popUntil("/");
    getManager("login").show({ next: () => stack.openLink(link) });
  }

  /** Closes the tabs of the account that logged out, so that the next user sees nothing of it. */
  forget() {
    this.tap("home");
    for (const name of tabNames.filter(needsLogin)) {
      this.pages.get(name)?.close();
      this.pages.delete(name);
    }
  }
}

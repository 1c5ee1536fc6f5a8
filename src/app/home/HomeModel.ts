import { makeAutoObservable, observableRef, reaction, runInAction } from "mobx";
import { clock } from "../../base/clock";
import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { Util } from "../../base/phone/Util";
import { toInt } from "../../base/read";
import { isRefusal } from "../../base/requests/XhrError";
import { Toast } from "../../kit/dialogs/Toast";
import { AsyncAction } from "../../kit/loading/AsyncAction";
import { ensureLogin } from "../../kit/login/ensureLogin";
import type { SectionArgs } from "../../kit/page/LazySection";
import { BaseWebviewScreen } from "../../kit/web/openWeb";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import { anySignal } from "../../toolkit/anySignal";
import type { SafePromise } from "../../toolkit/SafePromise";
import { runEvery } from "../../toolkit/timers";
import { reportFirstFeed } from "../reportStart";
import {
  type Banner,
  type GameEntry,
  loadBanner,
  loadGames,
  loadHomeRooms,
  loadIsStoreReviewOver,
  type TeamRoom,
} from "./homeApi";
import { R } from "./R";
import { TeamRooms } from "./TeamRooms";

/** After a pause of this many milliseconds the whole list is loaded, because most of its rooms may be closed by now. */
const longPause = 120_000;

const unknown = (): GameEntry[] => [
  { category: "2", name: R.string("game_king"), players: 0 },
  { category: "1", name: R.string("game_chook"), players: 0 },
];

/** The home tab: two games to find players for, an activity, and the rooms that play now. */
export class HomeModel {
  readonly rooms = new TeamRooms();
  games = unknown();
  /** "awaited" keeps the banner's place until the service has responded, or else the rooms would move under a finger. */
  banner: Banner | "awaited" | undefined = "awaited";
  /** The text shown in place of the rooms if they could not be loaded. */
  problem = "";
  refreshing = false;
  readonly match = new AsyncAction(async (category: string, isModify?: boolean) => {
    if (!ensureLogin()) return;
    const { startMatching } = await abortIfLeft(import("../../features/premade/startMatching"));
    await startMatching(category, isModify);
  });
  readonly #life: AbortSignal;
  readonly #tabs: SectionArgs["home"];
  /** The running request for rooms. */
  #request: AbortController | undefined;
  #isFeedAsked = false;
  #followed = clock.start();
  #seen = new AbortController();

  constructor(life: AbortSignal, tabs: SectionArgs["home"]) {
    this.#life = life;
    this.#tabs = tabs;
    makeAutoObservable(this, { rooms: false, match: false, games: observableRef, banner: observableRef }, { autoBind: true });
    // loads the feed even while the login covers this page, as it tells which parts of the app are visible
    if (!Util.isVerifyKnown) this.#loadFeed();
    eventCenter.addListener("event.login", this.reload, life);
    // waits a moment, so that a page opened by a link comes on top first
    reaction(() => this.isSeen, this.#show, { scheduler: (run) => setTimeout(run), fireImmediately: true, signal: life });
  }

  /** Polls only while the tab is visible, so that the phone can sleep. */
  #show = (isSeen: boolean) => {
    this.#seen.abort();
    if (!isSeen) return;
    this.#seen = new AbortController();
    const seen = anySignal(this.#life, this.#seen.signal);
    if (!this.#isFeedAsked) this.#loadFeed();
    if (this.banner === "awaited" && !this.#request) this.reload();
    else this.#follow();
    runEvery(5000, seen, () => this.#follow());
    runEvery(1000, seen, this.rooms.letIn);
  };

  /** Whether this tab is visible. After a change of the service's domain another page with tabs lies above this one. */
  get isSeen() {
    const { entry, at } = this.#tabs;
    return Util.isAppActive && entry.stack.page === entry && at === "home";
  }

  /** Loads everything again. What is shown stays until the response arrives. */
  reload(): SafePromise;
  async reload() {
    this.#loadGames();
    loadBanner(this.#life).then(
      (banner) => runInAction(() => (this.banner = banner)),
      (error) => {
        const isOver = isRefusal(error); // without a refusal the activity may still go on, so the banner stays
        if (isOver || this.banner === "awaited") runInAction(() => (this.banner = undefined));
      },
    );
    await this.#loadRooms();
  }

  async refresh() {
    this.refreshing = true;
    await this.reload();
    runInAction(() => (this.refreshing = false));
  }

  retry() {
    this.problem = "";
    this.reload();
  }

  openRoom(room: TeamRoom) {
    const rid = toInt(room.rid);
    if (rid > 0) getManager("room").openChatRoomScreenShow(rid, room);
  }

  openHost({ uid }: TeamRoom) {
    getManager("personaldata").openImageScreen(uid);
  }

  openBanner() {
    if (typeof this.banner === "object" && ensureLogin()) BaseWebviewScreen.show({ url: this.banner.url });
  }

  /** Loads what has changed since the last snapshot, or all rooms without one. Skipped while a request is running. */
  #follow(): SafePromise;
  async #follow() {
    const hasSlept = this.#followed.atMost() > longPause;
    this.#followed = clock.start();
    if (hasSlept) return this.reload();
    if (this.#request) return;
    this.#loadGames();
    if (!this.#isFeedAsked) this.#loadFeed();
    await this.#loadRooms(this.rooms.shown && this.rooms.snapshot);
  }

  /** Loads the rooms. Aborts an earlier request, as only the newest one counts. */
  async #loadRooms(since?: bigint) {
    this.#request?.abort();
    const request = new AbortController();
    this.#request = request;
    const signal = anySignal(this.#life, request.signal);
    const news = await loadHomeRooms(since, signal).catch(() => undefined);
    if (signal.aborted) return;
    this.#request = undefined;
    request.abort(); // removes the signal's listener, which would otherwise stay as long as the tab
    runInAction(() => {
      if (news && since === undefined) this.rooms.begin(news);
      else if (news) this.rooms.follow(news);
      else if (since === undefined && this.rooms.shown) Toast.show(R.string("home_offline"));
      if (news) this.problem = "";
      else if (!this.rooms.shown) this.problem = R.string("home_offline");
    });
  }

  #loadGames(): SafePromise;
  async #loadGames() {
    const games = await loadGames(this.#life).catch(() => this.games);
    runInAction(() => (this.games = games.length < 2 ? unknown() : games.slice(0, 2)));
  }

  /** Loads whether store reviewers use this build. Repeated with the next poll if it fails. */
  #loadFeed(): SafePromise;
  async #loadFeed() {
    this.#isFeedAsked = true;
    try {
      Util.isVerify = !(await loadIsStoreReviewOver(this.#life));
      reportFirstFeed();
    } catch {
      this.#isFeedAsked = false;
    }
  }
}

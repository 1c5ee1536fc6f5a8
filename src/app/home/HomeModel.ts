import { makeAutoObservable, observableRef, reaction, runInAction } from "mobx";
import { clock } from "../../base/clock";
import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { Util } from "../../base/phone/Util";
import { toInt } from "../../base/read";
import { isRefusal } from "../../base/requests/XhrError";
import { Toast } from "../../kit/dialogs/Toast";
import { AsyncAction } from "../../kit/loading/AsyncAction";
import { requireLogin } from "../../kit/login/requireLogin";
import type { SectionArgs } from "../../kit/page/LazySection";
import { BaseWebviewScreen } from "../../kit/web/openWeb";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import type { SafePromise } from "../../toolkit/SafePromise";
import { anySignal } from "../../toolkit/signals";
import { runEvery } from "../../toolkit/timers";
import { reportFirstFeed } from "../reportStart";
import { type Banner, type GameEntry, loadBanner, loadGames, loadHomeRooms, loadReviewState, type TeamRoom } from "./homeApi";
import { R } from "./R";
import { TeamRooms } from "./TeamRooms";

/** In milliseconds. After such a pause the list begins anew: most of its rooms may be closed, also those that a scrolled list keeps. */
const longPause = 120_000;

const unknown = (): GameEntry[] => [
  { category: "2", name: R.string("game_king"), players: 0 },
  { category: "1", name: R.string("game_chook"), players: 0 },
];

/** The square: games to be matched for, an activity, and the rooms that play now. */
export class HomeModel {
  readonly rooms = new TeamRooms();
  games = unknown();
  /** Until the service has answered its place is kept, or the rooms would slide away under a finger. */
  banner: Banner | "awaited" | undefined = "awaited";
  /** Why there are no rooms to be seen. */
  problem = "";
  refreshing = false;
  readonly match = new AsyncAction(async (category: string, isModify?: boolean) => {
    if (!requireLogin()) return;
    const { startMatching } = await abortIfLeft(import("../../features/premade/startMatching"));
    await startMatching(category, isModify);
  });
  readonly #life: AbortSignal;
  readonly #tabs: SectionArgs["home"];
  /** The question for rooms that is under way. */
  #request: AbortController | undefined;
  #isFeedAsked = false;
  #followed = clock.start();
  #seen = new AbortController();

  constructor(life: AbortSignal, tabs: SectionArgs["home"]) {
    this.#life = life;
    this.#tabs = tabs;
    makeAutoObservable(this, { rooms: false, match: false, games: observableRef, banner: observableRef }, { autoBind: true });
    // a first start may begin above this page, where things stay hidden until somebody has asked
    if (!Util.isVerifyKnown) this.#loadFeed();
    eventCenter.addListener("event.login", this.reload, life);
    // a page that was opened above it by a link asks first
    reaction(() => this.isSeen, this.#show, { scheduler: (run) => setTimeout(run), fireImmediately: true, signal: life });
  }

  /** Covered or in the background it asks for nothing, and lets the phone sleep. */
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

  /** After a move of the service another page with tabs lies above this one. */
  get isSeen() {
    const { entry, at } = this.#tabs;
    return Util.isAppActive && entry.stack.page === entry && at === "home";
  }

  /** What is shown stays until the answer is here. */
  reload(): SafePromise;
  async reload() {
    this.#loadGames();
    loadBanner(this.#life).then(
      (banner) => runInAction(() => (this.banner = banner)),
      (error) => {
        const isOver = isRefusal(error); // a lost answer takes nothing away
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
    if (typeof this.banner === "object" && requireLogin()) BaseWebviewScreen.show({ url: this.banner.url });
  }

  /** After a failure it asks for everything, so the page comes back by itself. A slow line gets the time it needs. */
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

  /** The newest question holds: an older answer can no longer come between. */
  async #loadRooms(since?: bigint) {
    this.#request?.abort();
    const request = new AbortController();
    this.#request = request;
    const signal = anySignal(this.#life, request.signal);
    const news = await loadHomeRooms(since, signal).catch(() => undefined);
    if (signal.aborted) return;
    this.#request = undefined;
    request.abort(); // the next one is seconds away, and each would stay with the tab's life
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

  /** After a failure it is asked again, or a first start would hide things until the next one. */
  #loadFeed(): SafePromise;
  async #loadFeed() {
    this.#isFeedAsked = true;
    try {
      Util.isVerify = !(await loadReviewState(this.#life));
      reportFirstFeed();
    } catch {
      this.#isFeedAsked = false;
    }
  }
}

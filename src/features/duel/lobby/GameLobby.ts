import { makeAutoObservable, observableRef, runInAction } from "mobx";
import type { Push } from "../../../../wire/pushes";
import type { Untrusted } from "../../../../wire/replies";
import { eventCenter } from "../../../base/events";
import { getManager } from "../../../base/managers";
import { toInt, toList, toObject, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { WebSocketConnectStatus } from "../../../link/SocketCore";
import { VqWebSocket } from "../../../link/VqWebSocket";
import type { Entry } from "../../../toolkit/PageStack";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { stack } from "../../../toolkit/stack";
import { runAfter } from "../../../toolkit/timers";
import { GameBoardModel } from "../board/GameBoardModel";
import { joinLobby, type LobbyPlayer, loadPlayers } from "../duelApi";
import type { LobbyInvitation } from "../GameController";
import { R } from "../R";
import { runningGame } from "../runningGame";
import { GameAudio } from "./GameAudio";

/** States by the service's numbers: seeking a partner; both present; the user has begun; the partner has; running. */
const states = ["seeking", "met", "begun", "awaited", "runs"] as const;
export type GameState = (typeof states)[number];

type Joined = Awaited<ReturnType<typeof joinLobby>>;
const uidsOf = (news: Untrusted<{ uids: number[] }> | undefined) => toList(toObject(news).uids).map((uid) => toInt(uid));

/** Reports that the user left, if need be after a reconnect: otherwise the partner would start alone. */
function logOut() {
  const { uid } = Session;
  const send = () => VqWebSocket.instance.send("gameLogout", { complete: 0, active: 0 });
  const said = new AbortController();
  const handleConnection = (status: WebSocketConnectStatus) => {
    if (status !== "Open") return;
    said.abort();
    if (Session.uid === uid) void send();
  };
  send().catch(() => eventCenter.addListener("Websocket.Event.Connect", handleConnection, said.signal));
}

/** The lobby in which two players meet before their game. Either both enter the same game, or both leave. */
export class GameLobby {
  status: GameState = "seeking";
  /** The user wants to begin, and the service has not refused it. */
  isJoining = false;
  me: LobbyPlayer | undefined = undefined;
  to: LobbyPlayer | undefined = undefined;
  /** The partner's uid, even if his card could not be loaded. */
  partner = 0;
  /** Set once the game runs. */
  page: GameBoardModel | undefined = undefined;
  readonly joined: Query<Joined>;
  readonly audio: GameAudio;
  /** Chooses the gift that the paying player gives his partner before they begin. */
  readonly pay: AsyncAction<[]>;
  readonly mute: AsyncAction<[]>;
  #paidUid = 0;
  /** Counts the changes of the partner, so that a former partner's card is not shown when it loads late. */
  #changes = 0;
  /** Counts the messages about who has begun, so that a card that loads later does not reset `status`. */
  #syncs = 0;
  #timer = new AbortController();

  constructor(readonly entry: Entry<LobbyInvitation>) {
    const { args, life } = entry;
    this.audio = new GameAudio(life);
    this.pay = new AsyncAction(async () => {
      const { partner } = this;
      if ((await getManager("gift").showPrivateGiftPanel({ uid: partner })) === true) this.#paidUid = partner;
    });
    this.mute = new AsyncAction(() => this.audio.toggle());
    const parts = { entry: false, audio: false, joined: false, pay: false, mute: false } as const;
    makeAutoObservable(this, { ...parts, me: observableRef, to: observableRef, page: observableRef }, { autoBind: true });
    eventCenter.addListener("Websocket.Event.Message", this.handleMessage, life);
    eventCenter.addListener("Websocket.Event.Connect", this.handleConnection, life);
    eventCenter.addListener("event.logout", () => this.leave(), life);
    life.addEventListener("abort", this.end, { once: true });
    this.joined = new Query(life, async (signal) => this.enter(await joinLobby(args, signal)));
  }

  private enter(reply: Joined) {
    if (this.entry.life.aborted) return reply;
    const { status, me, to, rid, voiceToken } = reply;
    Object.assign(this, { status: states[status] ?? "seeking", me, to, partner: to?.uid ?? 0 });
    this.logIn(reply.token);
    if (rid && voiceToken) this.audio.start(rid, voiceToken);
    this.audio.meet(this.partner);
    if (this.status === "runs") this.play(reply);
    return reply;
  }

  /** Logs in to the lobby. Called again to wait for another partner. */
  private logIn(token?: string): SafePromise;
  private async logIn(token = this.joined.value?.token) {
    const reply = await this.ask("gameLogin", { token }, R.string("duel_login_failed"));
    if (reply) Toast.show(reply);
  }

  /** Sends a command and returns why it was refused; undefined if it was accepted, or if the lobby was left. */
  private async ask(op: string, data: object, failed: string) {
    const reply = toObject(await VqWebSocket.instance.send(op, data).catch(() => undefined));
    return this.entry.life.aborted || reply.name === "ok" ? undefined : toText(reply.msg) || failed;
  }

  private handleMessage({ name, data }: Push) {
    if (this.status === "runs") return;
    const isOurs = (news: Untrusted<{ rid: string }> | undefined) => toText(toObject(news).rid) === this.joined.value?.rid;
    if (name === "game.match") this.match(uidsOf(data)).catch(reportError);
    else if (name === "game.sync") this.sync(uidsOf(data));
    else if (name === "game.logout" && isOurs(data)) this.hearLogout(uidsOf(data));
    else if (name === "game.timeout" && isOurs(data)) this.hearTimeout(toInt(toObject(data).uid), uidsOf(data));
    else if (name === "game.error" && isOurs(data) && this.entry.args.isActive && ["seeking", "begun"].includes(this.status))
      this.logIn();
  }

  private async match(uids: number[]) {
    const { args, life } = this.entry;
    if (!uids.length) return;
    if (!uids.includes(Session.uid)) return this.leave();
    const [change, sync] = [++this.#changes, this.#syncs];
    this.face(uids.find((uid) => uid !== Session.uid) ?? 0);
    const players = await loadPlayers(this.partner, args.gid, life).catch(showError);
    if (life.aborted || change !== this.#changes) return;
    runInAction(() => {
      Object.assign(this, players);
      if (sync !== this.#syncs) return; // the partner began before his card was loaded
      this.status = "met";
      if (!args.isInvite) this.waitForStart();
    });
  }

  /** Sets the partner (0: nobody). Closes an open gift sheet, which was meant for the former partner. */
  private face(partner: number) {
    if (partner === this.partner) return;
    if (this.partner && this.pay.busy) {
      this.uncover();
      Toast.show(R.string("duel_partner_gone"));
    }
    this.partner = partner;
    this.to = undefined;
    this.audio.meet(partner);
  }

  private waitForStart() {
    this.#timer.abort();
    this.#timer = new AbortController();
    const patience = ((this.joined.value?.timeout ?? 5) + 1.5) * 1000;
    runAfter(patience, this.#timer.signal, () => {
      const isWaiting = this.status === "met" || this.status === "begun";
      if (this.entry.args.isActive && isWaiting) void VqWebSocket.instance.send("gameTimeout");
    });
  }

  /** Updates `status` from the players who have begun. */
  private sync(uids: number[]) {
    if (!uids.length) return;
    this.#syncs++;
    const isIn = uids.includes(Session.uid);
    if (uids.length === 1 && isIn) {
      this.status = "begun";
      return;
    }
    this.#timer.abort();
    if (uids.length === 1) this.status = "awaited";
    else if (!isIn) this.leave(R.string("duel_given_up"));
    else this.play(this.joined.value);
  }

  private play(joined: Joined | undefined) {
    if (!joined) return;
    this.status = "runs";
    this.page = new GameBoardModel(this, joined);
    runningGame.keep({ ...this.entry.args, token: joined.token }, this.entry.life);
    this.entry.ownsEdge = true; // a swipe from the edge belongs to the game
    void VqWebSocket.instance.send("gameLogout", { complete: 1, active: 0 });
  }

  private hearLogout(uids: number[]) {
    const { isInvite, isActive } = this.entry.args;
    if (isInvite || !isActive) this.leave(R.string("duel_given_up"));
    else this.seek(uids);
  }

  private hearTimeout(late: number, uids: number[]) {
    this.#timer.abort();
    if (this.entry.args.isActive) this.seek(uids);
    else if (late === Session.uid) this.leave(R.string("duel_too_late"));
  }

  /** Waits for the next partner after this one has left. `uids`: the players who have begun. */
  private seek(uids: number[]) {
    this.#timer.abort();
    this.#changes++;
    this.#syncs++;
    this.face(0);
    this.status = uids.length ? "begun" : "seeking";
    if (!uids.length) this.isJoining = false;
    this.logIn();
  }

  /** After a reconnect, logs in to the lobby again. Leaves it if the connection was closed for good. */
  private handleConnection(connection: WebSocketConnectStatus) {
    if (this.status === "runs") return;
    if (connection === "Closed") this.leave(R.string("duel_line_lost"));
    else if (connection === "Open" && this.joined.value) this.logIn();
  }

  /** Starts the game. A second tap tries again, since a response may get lost. */
  async begin() {
    const { args, life } = this.entry;
    if (args.isActive && !this.partner) return Toast.show(R.string("duel_partner_gone"));
    const isPaid = () => !args.isActive || (this.partner > 0 && this.partner === this.#paidUid);
    if (!isPaid()) await this.pay.run();
    if (!isPaid() || life.aborted) return;
    runInAction(() => (this.isJoining = true));
    const refusal = await this.ask("gameJoin", {}, R.string("duel_start_failed"));
    if (refusal === undefined || this.page) return;
    runInAction(() => (this.isJoining = false));
    Toast.show(refusal);
  }

  /** Closes the sheets over the lobby. A full page over it stays open, because it may be a call. */
  private uncover() {
    const above = stack.entries.slice(stack.entries.indexOf(this.entry) + 1);
    const page = above.findIndex(({ screen }) => screen.kind === "page");
    for (const entry of above.slice(0, page < 0 ? undefined : page)) entry.close();
  }

  leave(text = "") {
    if (this.entry.ended) return;
    this.uncover();
    this.entry.close();
    if (text) Toast.show(text);
  }

  private end() {
    this.#timer.abort();
    if (this.status !== "runs") logOut();
  }
}

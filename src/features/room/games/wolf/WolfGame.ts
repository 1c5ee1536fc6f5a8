import { computedStruct, makeAutoObservable, observableRef, reaction } from "mobx";
import { eventCenter } from "../../../../base/events";
import { toInt, toItems } from "../../../../base/read";
import { Session } from "../../../../base/session/Session";
import { preloadScreen } from "../../../../toolkit/PageStack";
import type { ChatRoomData } from "../../session/ChatRoomData";
import type { RoomBarButton, RoomGame } from "../../session/games";
import type { RoomPosition } from "../../session/records";
import { chooseWolfMode } from "./chooseWolfMode";
import { offerMode } from "./offerMode";
import { R } from "./R";
import { readWolfPlayer, readWolfRecord } from "./records";
import { registerWolfEvents } from "./registerWolfEvents";
import type { PlayerRole } from "./roles";
import { wolfControls } from "./wolfControls";
import { wolfMicrophone } from "./wolfMicrophone";

const dialogs = [
  "/wolf/grab",
  "/wolf/card",
  "/wolf/choice",
  "/wolf/kill",
  "/wolf/news",
  "/wolf/votes",
  "/wolf/moment",
  "/wolf/over",
] as const;

const readKills = (wolfTarget: unknown) =>
  toItems(wolfTarget, ({ position, origin, target }) => ({
    wolf: toInt(position),
    uid: toInt(origin),
    target: toInt(target),
  }));

/** The werewolf game as one visitor sees it. */
export class WolfGame implements RoomGame {
  readonly rules = "k25";
  readonly hasAudience = true;
  /** The choice of each wolf, as the service tells all wolves. */
  kills: ReturnType<typeof readKills> = [];
  /** Whether the user has opened the sheet for the mode himself, so that it is not offered to him any more. */
  hasAskedForMode = false;

  constructor(
    readonly room: ChatRoomData,
    life: AbortSignal,
  ) {
    makeAutoObservable(
      this,
      { room: false, kills: observableRef, game: computedStruct, own: computedStruct },
      { autoBind: true },
    );
    for (const dialog of dialogs) preloadScreen(dialog); // preloaded, because their countdown starts as soon as they open
    eventCenter.addListener("room.game.wolf.killing", this.hunt, life);
    registerWolfEvents(this, life);
    offerMode(this, life);
    const follow = () => room.voice.follow(); // a speaker's time may run out before the service names the next one
    reaction(() => this.hasTurn, follow, { signal: life });
    reaction(() => this.game.isNight && room.socket.isIn, this.wake, { signal: life });
  }

  /** Mutes a wolf when the night or the connection ends, because he would give himself away by day. */
  wake(isNight: boolean) {
    const { clientRole: role, muted, change } = this.room.voice;
    if (!isNight && !muted && !this.hasTurn) change({ role, muted: true }).catch(() => {}); // only a change of the role can fail
  }

  hunt(wolfTarget: unknown) {
    this.kills = readKills(wolfTarget);
  }

  chooseMode() {
    this.hasAskedForMode = true;
    return chooseWolfMode(this.room.rid);
  }

  get game() {
    return readWolfRecord(this.room.config);
  }
  get isRunning() {
    return this.game.isRunning;
  }
  get aid() {
    const [first] = this.room.positions;
    return first ? readWolfPlayer(first).aid : "";
  }
  get isSpeech() {
    return this.game.isSpeech;
  }
  /** The user's seat in this game, also after he has left it. */
  get ownSeat(): RoomPosition | undefined {
    return this.seatOf(Session.uid);
  }
  /** The user as a player. */
  get own() {
    return this.ownSeat && readWolfPlayer(this.ownSeat);
  }
  seatOf(uid: number) {
    return uid > 0 ? this.room.positions.find((seat) => readWolfPlayer(seat).origin === uid) : undefined;
  }
  /** Whether the user chooses the mode, and starts and ends games. */
  get isHost() {
    return Session.uid > 0 && this.room.positions[0]?.uid === Session.uid;
  }
  /**
   * Whether the user may speak: his own seat has time left. Other seats may have more, because managers can set a timer on any.
   */
  get hasTurn() {
    return this.isSpeech && !!this.ownSeat && this.room.socket.secondsUntil(this.ownSeat.counter + 1) > 0;
  }
  /** The seat that is shown as speaking, or -1: the one whose time ends last, as a player who passed may have some left. */
  get speaker() {
    if (!this.isSpeech) return -1;
    const { positions, socket } = this.room;
    const latest = Math.max(...positions.map(({ counter }) => counter));
    const seat = positions.find(({ counter }) => counter === latest);
    return seat && socket.secondsUntil(latest + 1) ? seat.position : -1;
  }
  /** A seat's role as far as the user may know it: his own, and for wolves the other wolves. */
  roleOf(seat: RoomPosition): PlayerRole {
    const { origin, role } = readWolfPlayer(seat);
    const isKnown = origin > 0 && (origin === Session.uid || (role === "wolf" && this.own?.role === "wolf"));
    return isKnown ? role : "none";
  }

  /** Why the user may not write: the dead know too much, and so do all who watch at night. */
  get silence() {
    const { own, game } = this;
    const isPlayed = game.isRunning && game.phase !== "gameEnd";
    if (isPlayed && own?.isDead && !this.hasTurn) return R.string("room_dead_say_nothing");
    return game.isNight ? R.string("room_sleepers_say_nothing") : undefined;
  }

  get emoteRefusal() {
    return this.silence;
  }

  microphone(seat: RoomPosition) {
    return wolfMicrophone(this.game, readWolfPlayer(seat), { forbidden: seat.forbidden, isTurn: this.hasTurn });
  }

  mayTalk(seat: RoomPosition) {
    return this.microphone(seat).mayTalk;
  }

  controls(usual: RoomBarButton[]): RoomBarButton[] {
    return wolfControls(this, usual);
  }
}

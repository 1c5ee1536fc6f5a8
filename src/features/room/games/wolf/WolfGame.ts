import { computedStruct, makeAutoObservable, observableRef, reaction } from "mobx";
import { eventCenter } from "../../../../base/events";
import { toInt, toItems } from "../../../../base/read";
import { Session } from "../../../../base/session/Session";
import { preloadScreen } from "../../../../toolkit/PageStack";
import type { ChatRoomData } from "../../session/ChatRoomData";
import type { RoomBarButton, RoomGame } from "../../session/games";
import type { RoomPosition } from "../../session/records";
import { announceWolf } from "./announceWolf";
import { chooseWolfMode } from "./chooseWolfMode";
import { offerMode } from "./offerMode";
import { R } from "./R";
import { readWolf, readWolfPlayer } from "./records";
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
  /** Whom each wolf wants, as the service tells the pack. */
  kills: ReturnType<typeof readKills> = [];
  /** The user has opened the sheet for the mode himself: it is not offered after that. */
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
    for (const dialog of dialogs) preloadScreen(dialog); // time runs as soon as one opens
    eventCenter.addListener("room.game.wolf.killing", this.hunt, life);
    announceWolf(this, life);
    offerMode(this, life);
    const follow = () => room.voice.follow(); // a word ends with its time, before the service says who has it next
    reaction(() => this.speaker, follow, { signal: life });
    reaction(() => this.game.isNight && room.socket.isIn, this.wake, { signal: life });
  }

  /** The pack's talk ends with its night, or with the line that would tell of daybreak: a wolf heard alone gives himself away. */
  wake(isNight: boolean) {
    const { clientRole: role, muted, change } = this.room.voice;
    const isTurn = this.ownSeat?.position === this.speaker;
    if (!isNight && !muted && !isTurn) change({ role, muted: true }).catch(() => {}); // only a new role could fail
  }

  hunt(wolfTarget: unknown) {
    this.kills = readKills(wolfTarget);
  }

  chooseMode() {
    this.hasAskedForMode = true;
    return chooseWolfMode(this.room.rid);
  }

  get game() {
    return readWolf(this.room.config);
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
  /** The seat that is the user's in this game, also while he is off it. */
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
  /** Chooses the mode, starts and ends games. */
  get isHost() {
    return Session.uid > 0 && this.room.positions[0]?.uid === Session.uid;
  }
  /** The seat of who speaks, or -1. His last second counts, and who has passed early may still have some left. */
  get speaker() {
    if (!this.isSpeech) return -1;
    const { positions, socket } = this.room;
    const latest = Math.max(...positions.map(({ counter }) => counter));
    const seat = positions.find(({ counter }) => counter === latest);
    return seat && socket.secondsUntil(latest + 1) ? seat.position : -1;
  }
  /** What the user may know of a seat: his own role, and a wolf the other wolves. The service may tell more. */
  roleOf(seat: RoomPosition): PlayerRole {
    const { origin, role } = readWolfPlayer(seat);
    const isKnown = origin > 0 && (origin === Session.uid || (role === "wolf" && this.own?.role === "wolf"));
    return isKnown ? role : "none";
  }

  /** The dead would tell what the others must find out, and at night so would whoever watches. */
  get silence() {
    const { own, game } = this;
    const isPlayed = game.isRunning && game.phase !== "gameEnd";
    if (isPlayed && own?.isDead && this.ownSeat?.position !== this.speaker) return R.string("room_dead_say_nothing");
    return game.isNight ? R.string("room_sleepers_say_nothing") : undefined;
  }

  microphone(seat: RoomPosition) {
    const { forbidden, position } = seat;
    return wolfMicrophone(this.game, readWolfPlayer(seat), { forbidden, isTurn: position === this.speaker });
  }

  mayTalk(seat: RoomPosition) {
    return this.microphone(seat).mayTalk;
  }

  controls(usual: RoomBarButton[]): RoomBarButton[] {
    return wolfControls(this, usual);
  }
}

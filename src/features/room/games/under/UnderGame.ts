import { computedStruct, makeAutoObservable, reaction, runInAction } from "mobx";
import type { Serial } from "../../../../../wire/requestSchema";
import { Session } from "../../../../base/session/Session";
import type { MenuItem } from "../../../../kit/dialogs/showMenu";
import { Toast } from "../../../../kit/dialogs/Toast";
import { handleSeatTap, showSeatMenu } from "../../seatMenu/handleSeatTap";
import { showProfileCard } from "../../seatMenu/showProfileCard";
import type { ChatRoomData } from "../../session/ChatRoomData";
import type { RoomBarButton, RoomGame } from "../../session/games";
import { latestGameId } from "../../session/latestGameId";
import type { RoomPosition } from "../../session/records";
import { menuFor } from "./menuFor";
import { R } from "./R";
import { readUnderPlayer, readUnderRecord } from "./records";
import { registerUnderEvents } from "./registerUnderEvents";
import { loadWord, underApi } from "./underApi";
import { underControls } from "./underControls";
import { underMicrophone } from "./underMicrophone";

/** The undercover game as one visitor sees it. */
export class UnderGame implements RoomGame {
  readonly rules = "k23";
  readonly hasAudience = true;
  /** The user's word, only in the running game. */
  word = "";
  /** The seat that the user has just voted for. */
  chosen = -1;
  /** Identifies this vote. Random, or else a vote after a reload could be taken for a retry of an earlier one. */
  #ballot = crypto.randomUUID();
  readonly #life: AbortSignal;

  constructor(
    readonly room: ChatRoomData,
    life: AbortSignal,
  ) {
    this.#life = life;
    makeAutoObservable(this, { room: false, game: computedStruct, own: computedStruct }, { autoBind: true });
    registerUnderEvents(this, life);
    const ownGame = () => (this.isRunning && this.own?.aid) || "";
    reaction(ownGame, (aid) => this.#loadWord(aid), { signal: life, fireImmediately: true });
    room.events.addListener("room.line", () => this.word || this.#loadWord(ownGame()), life);
    const moment = () => `${this.turn} ${this.game.phase} ${this.game.current}`;
    const forgetVote = () => {
      this.#ballot = crypto.randomUUID();
      runInAction(() => (this.chosen = -1));
    };
    reaction(moment, forgetVote, { signal: life });
  }

  get game() {
    return readUnderRecord(this.room.config);
  }
  get isRunning() {
    return this.game.isRunning;
  }
  /** The game's id from any player's seat, because the first one may be free. */
  get aid() {
    return latestGameId(this.room.positions.map((seat) => readUnderPlayer(seat).aid));
  }
  /** Identifies the current round among the rounds of all games. */
  get turn() {
    return `${this.aid} ${this.game.round}`;
  }
  /** The user as a player. */
  get own() {
    return this.room.position && this.playerAt(this.room.position);
  }
  /** The player of a seat. The user's own vote counts as soon as he has tapped. */
  playerAt(seat: RoomPosition) {
    const player = readUnderPlayer(seat);
    return this.chosen >= 0 && seat === this.room.position ? { ...player, vote: this.chosen } : player;
  }
  get isAdmin() {
    return this.own?.isAdmin === true;
  }
  /** Whether the user may start and end games. */
  get isController() {
    if (!Session.uid) return false;
    return this.game.strict ? this.room.positions[0]?.uid === Session.uid : this.isAdmin;
  }

  mayTalk(seat: RoomPosition) {
    return underMicrophone(this.game, seat).mayTalk;
  }

  controls(usual: RoomBarButton[]): RoomBarButton[] {
    return underControls(this, usual);
  }

  seatMenu(seat: RoomPosition, usual: MenuItem[]): MenuItem[] {
    return menuFor(this, seat, usual);
  }

  /** Handles a tap on a player. In a vote it votes for him. */
  async tap(seat: RoomPosition) {
    const { room, own } = this;
    const { phase, strict, isRunning } = this.game;
    const { uid } = readUnderPlayer(seat);
    if (isRunning && !uid) return Toast.show(R.string(room.isMic ? "room_in_mic_self" : "room_cant_join_mic_in_playing"));
    if (phase === "vote" && own?.mayVote) return this.vote(seat);
    const isLeft = !seat.uid && uid === Session.uid; // the seat that the user left during the game, and may take again
    if (isRunning && !isLeft && (strict || !seat.uid)) return showProfileCard(room, uid, !seat.uid);
    if (!strict && this.isAdmin && seat.uid) return showSeatMenu(room, seat);
    return handleSeatTap(room, seat);
  }

  /** Shows the vote at once, and takes it back when the service refuses it. */
  async vote(seat: RoomPosition) {
    const { uid, mayBeVoted } = readUnderPlayer(seat);
    if (!mayBeVoted) return;
    if (uid === Session.uid) return Toast.show(R.string("room_cant_vote_self"));
    if (this.own?.vote === -1) runInAction(() => (this.chosen = seat.position));
    try {
      await underApi.vote(this.room.rid, seat.position, this.#ballot);
      Toast.show(R.string("room_vote_completed"));
    } catch (error) {
      runInAction(() => (this.chosen = -1));
      throw error;
    } finally {
      this.room.loadConfig();
    }
  }

  /** The seats that have voted for a player, as far as is known. */
  votersOf(position: number): number[] {
    if (this.game.phase !== "vote") return [];
    return this.room.positions.filter((seat) => this.playerAt(seat).vote === position).map((seat) => seat.position);
  }

  async #loadWord(aid: Serial) {
    runInAction(() => (this.word = ""));
    if (!aid) return;
    const word = await loadWord(this.room.rid, aid, this.#life).catch(() => "");
    if (this.isRunning && this.own?.aid === aid) runInAction(() => (this.word = word)); // another game may have begun
  }
}

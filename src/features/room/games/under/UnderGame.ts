import { computedStruct, makeAutoObservable, reaction, runInAction } from "mobx";
import { getManager } from "../../../../base/managers";
import { AudioPlayHelper } from "../../../../base/media/AudioPlayHelper";
import { toInt, toList, toMap, toText } from "../../../../base/read";
import { Session } from "../../../../base/session/Session";
import { Toast } from "../../../../kit/dialogs/Toast";
import { stack } from "../../../../toolkit/stack";
import { stages } from "../../page/stages";
import { roomApi } from "../../roomApi";
import { forEveryone } from "../../seatMenu/offersFor";
import { showSeatMenu, tapSeat } from "../../seatMenu/tapSeat";
import type { ChatRoomData } from "../../session/ChatRoomData";
import type { RoomCommand, RoomControl, RoomGame } from "../../session/games";
import type { RoomPosition } from "../../session/records";
import { controlsFor } from "./controlsFor";
import { microphoneFor } from "./microphoneFor";
import { R } from "./R";
import { readGame, readPlayer } from "./records";
import { pkLine, resultLine } from "./resultLine";
import { readEnd, readVote } from "./results/readResult";
import { loadWord, underApi } from "./underApi";

/** The undercover game as one visitor sees it. */
export class UnderGame implements RoomGame {
  readonly rules = "k23";
  readonly hasAudience = true;
  /** Of the running game alone. */
  word = "";
  /** The seat that the user has just voted for. */
  chosen = -1;
  /** The user has closed his microphone in his own turn. */
  isHushed = false;
  readonly #show: ReturnType<typeof stages>;
  readonly #life: AbortSignal;
  #heard = "";

  constructor(
    readonly room: ChatRoomData,
    life: AbortSignal,
  ) {
    this.#life = life;
    this.#show = stages(room, life);
    makeAutoObservable(this, { room: false, game: computedStruct, own: computedStruct }, { autoBind: true });
    room.events.addListener("room.game.under", this.hear, life);
    const ownGame = () => (this.isRunning && this.own?.aid) || 0;
    reaction(ownGame, (aid) => this.#loadWord(aid), { signal: life, fireImmediately: true });
    const moment = () => `${this.game.phase} ${this.game.current}`;
    const beginAnew = () => runInAction(() => Object.assign(this, { chosen: -1, isHushed: false }));
    reaction(moment, beginAnew, { signal: life });
  }

  get game() {
    return readGame(this.room.config);
  }
  get isRunning() {
    return this.game.isRunning;
  }
  /** The user as a player. */
  get own() {
    return this.room.position && this.playerAt(this.room.position);
  }
  /** The user's own vote counts here as soon as he has given it. */
  playerAt(seat: RoomPosition) {
    const player = readPlayer(seat);
    return this.chosen >= 0 && seat === this.room.position ? { ...player, vote: this.chosen } : player;
  }
  /** Starts and ends games. */
  get isController() {
    if (!Session.uid) return false;
    return this.game.strict ? this.room.positions[0]?.uid === Session.uid : this.own?.isAdmin === true;
  }

  mayTalk({ position, forbidden }: RoomPosition) {
    const { mayTalk } = microphoneFor(this.game, { position, forbidden });
    return mayTalk && this.isHushed ? undefined : mayTalk;
  }

  setHushed(isHushed: boolean) {
    this.isHushed = isHushed;
  }

  controls(usual: RoomControl[]): RoomControl[] {
    return controlsFor(this, usual);
  }

  seatMenu(seat: RoomPosition, usual: RoomCommand[]): RoomCommand[] {
    const { rid, purview, config } = this.room;
    const { strict, isRunning } = this.game;
    const isOwn = seat.uid === Session.uid;
    const items = isOwn && isRunning ? [] : usual;
    const isAdmin = this.own?.isAdmin;
    if (strict || !seat.uid || (!isAdmin && purview === "Normal")) return items;
    const makeAdmin = async () => {
      await underApi.setAdmin(rid, seat.position);
      Toast.show(R.string("room_operate_success"));
    };
    const { forbidden } = seat;
    const manage: RoomCommand = {
      text: R.string(forbidden ? "room_open_mic" : "room_close_mic"),
      run: () => roomApi.opMic(rid, seat.position, forbidden ? "unforbiddenMic" : "forbiddenMic"),
    };
    return [
      ...(readPlayer(seat).isAdmin ? [] : [{ text: R.string("room_setup_game_admin"), run: makeAdmin }]),
      ...(isAdmin && purview === "Normal" && !isOwn ? [manage] : []),
      ...(purview === "Normal" && !isOwn && config ? forEveryone(this.room, config, seat).filter((offer) => !!offer) : items),
    ];
  }

  /** In a vote the whole face is the button. */
  async tap(seat: RoomPosition) {
    const { room, own } = this;
    const { phase, strict, isRunning } = this.game;
    const { uid } = readPlayer(seat);
    if (isRunning && !uid) return Toast.show(R.string(room.isMic ? "room_in_mic_self" : "room_cant_join_mic_in_playing"));
    if (phase === "vote" && own?.mayVote) return this.vote(seat);
    const isLeft = !seat.uid && uid === Session.uid; // his own, to which he may come back
    if (isRunning && strict && !isLeft) {
      const card = { rid: room.rid, from: 0 } as const;
      return void getManager("personaldata").openImageFloatScreenDisplayModalBottomSheet(uid, card);
    }
    if (!strict && own?.isAdmin && seat.uid) return showSeatMenu(room, seat);
    return tapSeat(room, seat);
  }

  /** It lands at once, and is taken back when the service refuses it. */
  async vote(seat: RoomPosition) {
    const { uid, mayBeVoted } = readPlayer(seat);
    if (!mayBeVoted) return;
    if (uid === Session.uid) return Toast.show(R.string("room_cant_vote_self"));
    if (this.own?.vote === -1) runInAction(() => (this.chosen = seat.position));
    try {
      await underApi.vote(this.room.rid, seat.position);
      Toast.show(R.string("room_vote_completed"));
    } catch (error) {
      runInAction(() => (this.chosen = -1));
      throw error;
    } finally {
      this.room.loadConfig();
    }
  }

  /** The seats from which a player was voted for, as far as they are known. */
  votersOf(position: number): number[] {
    if (this.game.phase !== "vote") return [];
    return this.room.positions.filter((seat) => this.playerAt(seat).vote === position).map((seat) => seat.position);
  }

  async #loadWord(aid: number) {
    runInAction(() => (this.word = ""));
    if (!aid) return;
    const word = await loadWord(this.room.rid, aid, this.#life).catch(() => "");
    if (this.isRunning && this.own?.aid === aid) runInAction(() => (this.word = word));
  }

  /** A line that comes back brings the last word of the service once more. */
  hear({ op, data }: Record<string, unknown>) {
    const told = toMap(data);
    const { current, round } = this.game;
    const news = JSON.stringify([op, told, round, current]);
    if (news === this.#heard) return;
    this.#heard = news;
    const act = this.#acts[`${op}`.replace("game.under.", "")];
    act?.(told);
  }

  readonly #acts: Record<string, (told: Record<string, unknown>) => void> = {
    send: ({ populace, under }) => {
      this.#show("send");
      if (this.room.isMic) Toast.show(R.string("room_game_was_starting"));
      this.#say(R.string("room_under_start_intro", toInt(under), toInt(populace)));
    },
    ready: () => this.#show("ready"),
    desc: () => {
      const { current } = this.game;
      const { position } = this.room;
      if (!position || current < 0) return;
      if (position.position !== current) return Toast.show(R.string("room_num_player_start_des", current + 1));
      this.#show("turn"); // a result would cover what he has to do
      Toast.show(R.string("room_u_turn_des"));
      AudioPlayHelper.playAudio("under_desc");
    },
    vote: () => {
      this.#show("vote");
      const { strict } = this.game;
      const text = strict ? "room_under_start_vote_with_times" : "room_start_vote_one_line";
      if (this.room.voice.clientRole === 1) Toast.show(R.string(text));
    },
    continue: ({ type, votes, data }) => {
      const { positions, isMic } = this.room;
      const kind = toText(type);
      const seats = toList(data).map((seat) => toInt(seat, -1));
      if (!["pk", "loser", "drop"].includes(kind)) {
        this.#say(R.string("room_all_abstain_restart_desc"));
        return Toast.show(R.string("room_all_abstain_restart_desc"));
      }
      const vote = readVote({ type, votes, data }, positions);
      if (!vote) return;
      this.#show(this.#heard, 0, () => stack.open("/under/vote", vote));
      this.#sayResult(kind, votes, seats);
      if (isMic && pkLine(kind, seats)) Toast.show(pkLine(kind, seats));
    },
    end: (told) => {
      const result = readEnd(told, this.room.positions);
      this.#show(this.#heard, 0, () => stack.open("/under/result", result));
      const votes = toMap(told.votes);
      const out = result.loser.players.map(({ position }) => position).filter((position) => position in votes);
      this.#sayResult("loser", told.votes, out);
    },
  };

  #sayResult(type: string, votes: unknown, seats: number[]) {
    const { positions, position } = this.room;
    this.#say(resultLine({ type, votes, seats, positions, own: position?.position ?? -1 }));
  }

  #say = (text: string) => this.room.chat.sendLocalMessage(text);
}

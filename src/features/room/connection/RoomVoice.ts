import { makeAutoObservable, runInAction } from "mobx";
import { eventCenter } from "../../../base/events";
import { toInt, toMap, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import { Agora } from "../../../link/Agora";
import { AgoraError } from "../../../link/AgoraError";
import { isMicrophoneSilent } from "../../../link/isMicrophoneSilent";
import { joinVoice } from "../../../link/joinVoice";
import { VoiceSession } from "../../../link/VoiceSession";
import { after } from "../../../toolkit/timers";
import { R } from "../R";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import { mayRecord } from "./mayRecord";
import { Speakers } from "./Speakers";
import { type Voice, voiceFor } from "./voiceFor";

/**
 * The user's part in the room's voice channel. Rooms open without it; it follows his seat.
 * During a call the engine is away, and comes back to the role and the mute that stand here.
 */
export class RoomVoice {
  /** The engine is in this room's channel. */
  joined = false;
  clientRole: Voice["role"] = 2;
  muted = true;
  /** The channel put us out, or never let us in: the next line leads there again, be it with the same token. */
  isShut = false;
  readonly speakers: Speakers;
  readonly #room: ChatRoomData;
  readonly #session: VoiceSession;
  #token = "";
  #isTurn = false;
  /** The visitor has had what awaited him in the room. */
  #hasArrived = false;
  #following = false;
  #changed = false;

  constructor(room: ChatRoomData) {
    this.#room = room;
    this.speakers = new Speakers(room);
    this.#session = new VoiceSession((turn) => this.#begin(turn), room.life);
    makeAutoObservable(this, { speakers: false }, { autoBind: true });
  }

  /** Neither he himself nor the line keeps his voice back. */
  get isOpen() {
    return !this.muted && !this.isShut;
  }

  /**
   * With the token that the room's line brought. It is another one when the service has begun anew: then the old one opens
   * nothing any more.
   */
  join(token: string) {
    const { life, events } = this.#room;
    if ((token === this.#token && !this.isShut) || life.aborted) return;
    if (!this.#token) {
      events.emit("room.joined");
      eventCenter.emit("room.joined");
    }
    this.#token = token;
    this.#session.join();
  }

  /** Before the visitor comes in. A seat that waited for him does not open his microphone again. */
  find() {
    if (this.#room.isMic) this.clientRole = 1;
  }

  async #begin(turn: AbortSignal) {
    const { rid, audioProfile, audioScenario } = this.#room;
    const prepare = () => [
      Agora.setClientRole(2),
      Agora.enableAudioVolumeIndication(500, 3),
      Agora.setAudioProfile(audioProfile, audioScenario),
    ];
    const leave = () => runInAction(() => (this.joined = false));
    turn.addEventListener("abort", leave, { once: true });
    try {
      await joinVoice({ name: `${rid}`, token: this.#token, profile: 1, isLoud: true, prepare });
      if (turn.aborted) return;
      await Agora.onMessageReceived((event) => this.#hear(toMap(event)), turn);
      runInAction(() => Object.assign(this, { joined: true, isShut: false }));
      await Agora.muteLocalAudioStream(this.muted);
      await Agora.setClientRole(this.clientRole);
    } catch (error) {
      console.warn("No voice", error);
      if (turn.aborted) return;
      if (!this.isShut) Toast.show(R.string("room_no_voice"));
      runInAction(() => (this.isShut = true));
      after(3000, turn, () => this.#session.join());
    }
  }

  /** Lets role and microphone follow the seat. One round at a time: what changes meanwhile gets a round of its own. */
  async follow() {
    this.#changed = true;
    if (this.#following) return;
    this.#following = true;
    while (this.#changed && this.#room.socket.isIn && !this.#room.life.aborted) {
      this.#changed = false;
      await this.#followOnce().catch((error) => console.warn("The voice does not follow", error));
    }
    this.#following = false;
  }

  async #followOnce() {
    const room = this.#room;
    const { config, position, game, isOwner, purview } = room;
    if (!config) return;
    if (config.property === "private" && !position && !isOwner && purview !== "superadmin" && !game?.hasAudience)
      return room.dispose(R.string("room_has_no_listeners"));
    const { clientRole: role, muted } = this;
    const mayTalk = position && game?.mayTalk?.(position);
    const isGiven = room.isChosen && role === 2 && !game?.isRunning; // to a friend, or to a player who was looked for
    const isFound = !this.#hasArrived && !isGiven;
    const now = { role, muted, isTurn: this.#isTurn };
    const wish = voiceFor({ byHand: room.hasOwnPlace, seat: position, mode: config.mode, mayTalk, isFound, ...now });
    if (wish.role === 1 && role === 2 && !(await mayRecord())) return this.#giveUpSeat();
    if (this.#changed || room.life.aborted) return; // the question took its time: look again
    this.#hasArrived = true;
    this.#isTurn = wish.isTurn;
    if (wish.muted !== muted || wish.role !== role) await this.#mute(wish.muted);
    if (wish.role === role) return;
    await this.#setRole(wish.role);
    if (wish.role === 1 && this.isShut) Toast.show(R.string("room_no_voice"));
  }

  /** For the host apart from the seats, who takes and leaves the microphone by hand. */
  async setRole(role: Voice["role"]) {
    await this.#mute(this.#room.config?.mode === "lock");
    await this.#setRole(role);
  }

  async setMute(muted: boolean) {
    if (this.isShut) Toast.show(R.string("room_no_voice"));
    await this.#mute(muted);
    this.follow(); // a silenced seat stays silent
  }

  async #mute(muted: boolean) {
    runInAction(() => (this.muted = muted));
    if (this.joined) await Agora.muteLocalAudioStream(muted);
  }

  async #setRole(role: Voice["role"]) {
    if (this.#room.life.aborted) return;
    runInAction(() => (this.clientRole = role));
    if (this.joined) await Agora.setClientRole(role);
  }

  #hear({ type, message }: Record<string, unknown>) {
    const { code: sent, isWithheld } = toMap(message);
    const code = toInt(sent);
    if (isWithheld && !this.muted) Toast.show(R.string("room_sound_withheld"));
    if (type === "onAudioVolumeIndication") this.speakers.hear(toMap(message).speakers);
    else if (type === "onAudioRouteChanged" && (message === "default" || message === "earpiece"))
      Agora.setEnableSpeakerphone(true);
    else if (type === "onLeaveChannel") runInAction(() => (this.isShut = true));
    else if (type === "onConnectionInterrupted") Toast.show(R.string("room_voice_lost"));
    else if (isMicrophoneSilent(toText(type), code)) mayRecord();
    else if (type === "onError") this.#fail(code);
  }

  /** Whoever cannot speak has just read why: nothing may take the place of that. */
  async #giveUpSeat() {
    const { rid, isMic, life } = this.#room;
    if (isMic && !life.aborted) await roomApi.leavelMic(rid, Session.uid, { toastSuccess: false });
  }

  #fail(code: number) {
    const known = AgoraError[code];
    if (known?.level === 2) return this.#room.dispose(known.message);
    if (known) Toast.show(known.message);
    if (known?.level === 1) this.#giveUpSeat();
    if (code === 1027 || code === 1012) mayRecord();
  }
}

import { makeAutoObservable, reaction, runInAction } from "mobx";
import { eventCenter } from "../../../base/events";
import { toInt, toObject } from "../../../base/read";
import { Toast } from "../../../kit/dialogs/Toast";
import { Agora } from "../../../link/Agora";
import { AgoraError } from "../../../link/AgoraError";
import { isMicrophoneSilent } from "../../../link/isMicrophoneSilent";
import { VoiceSession } from "../../../link/VoiceSession";
import { isRoomVisible } from "../page/isRoomVisible";
import { R } from "../R";
import type { ChatRoomData, Entrance } from "../session/ChatRoomData";
import { ActiveSpeakers } from "./ActiveSpeakers";
import type { VoiceRights } from "./decideVoiceRights";
import { requestMicPermission } from "./requestMicPermission";
import { SeatVoice } from "./SeatVoice";
import { showMicrophoneNotice } from "./showMicrophoneNotice";

/** The user's role and microphone in the room's voice channel. Both are restored after a call. */
export class RoomVoice {
  clientRole: VoiceRights["role"] = 2;
  /** Whether the user wants to be muted, with or without a connection. */
  muted = true;
  /** Whether the voice channel was lost or refused, so that there is no sound. The room's next connection joins it again. */
  isShut = false;
  readonly speakers: ActiveSpeakers;
  readonly #room: ChatRoomData;
  readonly #session: VoiceSession;
  readonly #seat: SeatVoice;
  #token = "";
  /** Why the user knows already that he is heard: his own tap, or the notice that it is his turn. */
  #cause: "tap" | "turn" | undefined;

  constructor(room: ChatRoomData, { isChosen = false, isBack }: Entrance) {
    this.#room = room;
    this.speakers = new ActiveSpeakers(room);
    this.#session = new VoiceSession({
      life: room.life,
      isBack,
      channel: () => this.#channel(),
      wants: () => this.clientRole === 1 && !this.muted,
      handleEngineEvent: (type, message) => this.#handleEngineEvent(type, message),
      fail: () => this.#lose("room_no_voice"),
    });
    makeAutoObservable(this, { speakers: false }, { autoBind: true });
    this.#seat = new SeatVoice(room, this, isChosen);
    reaction(
      () => this.#session.air.isReady,
      (isReady) => isReady && this.#tellOpen(),
      { signal: room.life },
    );
  }

  /** Whether the voice channel is connected. */
  get joined() {
    return this.#session.air.isConnected;
  }

  /** Whether no call or game has taken the voice engine. */
  get hasEngine() {
    return this.#session.air.hasEngine;
  }

  /** Whether the other visitors hear the user. */
  get isOpen() {
    return this.#session.air.isOpen;
  }

  /** The state of the microphone's button. "unheard": the user is not muted, but nobody hears him. */
  get state() {
    return this.muted ? "muted" : this.isOpen ? "heard" : "unheard";
  }

  #channel() {
    const { rid, audioProfile, audioScenario } = this.#room;
    const prepare = () => [
      Agora.setClientRole(this.clientRole),
      Agora.enableAudioVolumeIndication(500, 3),
      Agora.setAudioProfile(audioProfile, audioScenario),
    ];
    return { name: `${rid}`, token: this.#token, profile: 1, isLoud: true, prepare } as const;
  }

  /** Joins with the token from the room's connection. A joined channel ignores later tokens. */
  join(token: string) {
    const { life, events } = this.#room;
    if (!token || life.aborted) return;
    const isFirst = !this.#token;
    this.#token = token;
    if (isFirst) {
      events.emit("room.joined");
      eventCenter.emit("room.joined");
      // a seat that the user got while disconnected does not open his microphone
    } else if (this.clientRole === 2) this.#seat.startsMuted = true;
    if (isFirst || this.isShut) this.#session.join();
  }

  /** Takes over the seat that the user already has when he enters the room, muted at first. */
  resumeSeat() {
    if (!this.#room.isMic) return;
    this.clientRole = 1;
    this.#seat.startsMuted = true;
  }

  follow() {
    return this.#seat.follow();
  }

  sitDown(...asked: Parameters<SeatVoice["sitDown"]>) {
    return this.#seat.sitDown(...asked);
  }

  sitAgain(position: number) {
    return this.#seat.sitAgain(position);
  }

  /** Lets an owner with a place apart from the seats speak or only listen, as he has tapped. */
  setRole(role: VoiceRights["role"]) {
    return this.change({ role, muted: this.#room.config?.mode === "lock" }, "tap");
  }

  /** Handles a tap on the microphone: changes what the user wants, not what is heard at this moment. */
  async toggle() {
    if (this.muted) this.#explain();
    await this.change({ role: this.clientRole, muted: !this.muted }, "tap");
    this.follow(); // a silenced seat stays muted
  }

  async change({ role, muted }: Pick<VoiceRights, "role" | "muted">, cause?: "tap" | "turn") {
    if (this.#room.life.aborted) return;
    const isNew = role !== this.clientRole;
    this.#cause = cause;
    this.clientRole = role;
    this.muted = muted;
    if (isNew && role === 1) this.#explain();
    try {
      await (isNew && this.#session.air.hasEngine && Agora.setClientRole(role));
    } finally {
      // a user in the background has not read the notice of his turn yet, so the cause is kept until he returns
      if (this.#cause !== "turn" || this.#session.air.hurdle !== "unseen") this.#cause = undefined;
    }
  }

  /** Tells the user that he is heard, unless his turn's notice or his tap on this page says so. */
  #tellOpen() {
    if (!this.#cause || (this.#cause === "tap" && !isRoomVisible())) showMicrophoneNotice("room_heard");
    this.#cause = undefined;
  }

  /** Tells the user why there is no sound. */
  #explain() {
    if (this.isShut) Toast.show(R.string("room_unheard"));
    else if (this.#session.air.hurdle === "withheld") Toast.show(R.string("room_sound_withheld"));
  }

  #setShut(isShut: boolean) {
    runInAction(() => (this.isShut = isShut));
  }

  #lose(text: "room_no_voice" | "room_voice_lost", isShut = true) {
    if (!this.isShut) Toast.show(R.string(text));
    this.#setShut(isShut);
  }

  #handleEngineEvent(type: string, message: unknown) {
    const { speakers, code } = toObject(message);
    if (type === "onAudioVolumeIndication") this.speakers.handleVolumes(speakers);
    else if (type === "onAudioRouteChanged" && (message === "default" || message === "earpiece"))
      Agora.setEnableSpeakerphone(true).catch(() => {});
    else if (type === "onJoinChannelSuccess") {
      this.#setShut(false);
      this.follow();
    } else if (type === "onLeaveChannel") this.#setShut(true);
    else if (type === "onConnectionInterrupted") this.#lose("room_voice_lost", !this.joined);
    else if (type === "onMicrophoneWithheld") this.#explain();
    else if (isMicrophoneSilent(type, toInt(code))) requestMicPermission();
    else if (type === "onError") this.#fail(toInt(code));
  }

  #fail(code: number) {
    if (code === 110) return this.#lose("room_no_voice"); // the voice channel has refused the token
    const known = AgoraError[code];
    if (known?.level === 2) return this.#room.dispose(known.message);
    if (known) Toast.show(known.message);
    if (known?.level === 1) this.#seat.giveUp();
    if (code === 1027 || code === 1012) requestMicPermission();
  }
}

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
import { requestMicPermission } from "./requestMicPermission";
import { SeatVoice } from "./SeatVoice";
import { tellOfVoice } from "./tellOfVoice";
import type { VoiceRights } from "./voiceFor";

/**
 * The user's part in the room's voice channel: what he wants there, and what comes of it. Rooms open without it.
 * During a call the engine is away, and comes back to the role and the mute that stand here.
 */
export class RoomVoice {
  clientRole: VoiceRights["role"] = 2;
  /** What he wants himself, whether a line is there or not. */
  muted = true;
  /** Nothing comes or goes: the channel was lost, put us out or never let us in. The room's next line leads there anew. */
  isShut = false;
  readonly speakers: ActiveSpeakers;
  readonly #room: ChatRoomData;
  readonly #session: VoiceSession;
  readonly #seat: SeatVoice;
  #token = "";
  /** What tells him already that he is heard: his own tap, or the word that it is his turn. */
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

  /** The room's channel carries sound. */
  get joined() {
    return this.#session.air.isConnected;
  }

  /** No call or game has it. */
  get hasEngine() {
    return this.#session.air.hasEngine;
  }

  /** Everybody hears him. */
  get isOpen() {
    return this.#session.air.isOpen;
  }

  /** What his microphone's button shows: he may want to be heard in vain. */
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

  /** With the token that the room's line brought. Some services give another one to each line: a channel that stands needs none. */
  join(token: string) {
    const { life, events } = this.#room;
    if (!token || life.aborted) return;
    const isFirst = !this.#token;
    this.#token = token;
    if (isFirst) {
      events.emit("room.joined");
      eventCenter.emit("room.joined");
    } else if (this.clientRole === 2) this.#seat.isFound = true; // or he got it while his line was broken
    if (isFirst || this.isShut) this.#session.join();
  }

  /** Before the visitor comes in. A seat that waited for him does not open his microphone again. */
  find() {
    if (!this.#room.isMic) return;
    this.clientRole = 1;
    this.#seat.isFound = true;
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

  /** For the host apart from the seats, who takes and leaves the microphone by hand. */
  setRole(role: VoiceRights["role"]) {
    return this.change({ role, muted: this.#room.config?.mode === "lock" }, "tap");
  }

  /** What a tap on the microphone does: it turns what he wants, not what is heard at this moment. */
  async toggle() {
    if (this.muted) this.#explain();
    await this.change({ role: this.clientRole, muted: !this.muted }, "tap");
    this.follow(); // a silenced seat stays silent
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
      // he reads of his turn once he looks
      if (this.#cause !== "turn" || this.#session.air.hurdle !== "unseen") this.#cause = undefined;
    }
  }

  /** Nobody is heard unawares, nor on another page than that of his tap. */
  #tellOpen() {
    if (!this.#cause || (this.#cause === "tap" && !isRoomVisible())) tellOfVoice("room_heard");
    this.#cause = undefined;
  }

  /** Why nobody hears him, whatever he wants. */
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
    const known = AgoraError[code];
    if (known?.level === 2) return this.#room.dispose(known.message);
    if (known) Toast.show(known.message);
    if (known?.level === 1) this.#seat.giveUp();
    if (code === 1027 || code === 1012) requestMicPermission();
  }
}

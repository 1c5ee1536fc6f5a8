import { makeAutoObservable, reaction, runInAction } from "mobx";
import { eventCenter } from "../../../base/events";
import { Util } from "../../../base/phone/Util";
import { toInt, toMap, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import { Agora } from "../../../link/Agora";
import { AgoraError } from "../../../link/AgoraError";
import { isMicrophoneSilent } from "../../../link/isMicrophoneSilent";
import { joinVoice } from "../../../link/joinVoice";
import { VoiceSession } from "../../../link/VoiceSession";
import type { Sure } from "../../../toolkit/Sure";
import { after } from "../../../toolkit/timers";
import { R } from "../R";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import { mayRecord } from "./mayRecord";
import { Speakers } from "./Speakers";
import { type Voice, voiceFor } from "./voiceFor";

/** What the service has just said itself stays there. */
function say(key: Parameters<typeof R.string>[0]) {
  const text = R.string(key);
  if (!Toast.text?.includes(text)) Toast.show(text);
}

/**
 * The user's part in the room's voice channel. Rooms open without it; it follows his seat.
 * During a call the engine is away, and comes back to the role and the mute that stand here.
 */
export class RoomVoice {
  /** The engine is in this room's channel. */
  joined = false;
  clientRole: Voice["role"] = 2;
  /** What he wants himself, whether a line is there or not. */
  muted = true;
  /** Nothing comes or goes: the channel was lost, put us out or never let us in. The room's next line leads there anew. */
  isShut = false;
  /** The phone keeps the microphone's sound back. */
  isWithheld = false;
  readonly speakers: Speakers;
  readonly #room: ChatRoomData;
  readonly #session: VoiceSession;
  #token = "";
  #isTurn = false;
  /** A seat that is there when he comes in or comes back is not his wish, unless his tap led to it. */
  #isFound: boolean;
  /** He has just asked for a seat himself. */
  #isAsked = false;
  /** What changes now he has done himself: he need not read of it. */
  #isByHand = false;
  #following = false;
  #changed = false;

  constructor(room: ChatRoomData, isChosen: boolean) {
    this.#room = room;
    this.#isFound = !isChosen;
    this.speakers = new Speakers(room);
    this.#session = new VoiceSession((turn) => this.#begin(turn), room.life);
    makeAutoObservable(this, { speakers: false }, { autoBind: true });
    const options = { signal: room.life };
    // nobody is heard unawares
    reaction(
      () => this.isOpen,
      (isOpen) => isOpen && !this.#isByHand && say("room_heard"),
      options,
    );
    reaction(
      () => ({ isMic: room.isMic, isPlaying: room.game?.isRunning }),
      (now, before) => {
        // only who comes back to his running game gets a seat there without asking
        if (now.isMic && !before.isMic && before.isPlaying && !this.#isAsked) this.#isFound = true;
      },
      options,
    );
    reaction(() => Util.isAppActive, this.follow, options);
  }

  /** Why nobody could hear him now, whatever he wants. */
  get hurdle() {
    return this.isShut ? "room_unheard" : this.isWithheld ? "room_sound_withheld" : undefined;
  }

  /** Everybody hears him. */
  get isOpen() {
    return this.clientRole === 1 && !this.muted && this.joined && !this.hurdle;
  }

  /** What his microphone's button shows: he may want to be heard in vain. */
  get state() {
    return this.muted ? "muted" : this.isOpen ? "heard" : "unheard";
  }

  /** His own tap asks for a seat: that it opens his microphone is no news to him. */
  async sitDown(position: number, says?: Parameters<typeof roomApi.joinMic>[3]) {
    const { rid, socket } = this.#room;
    await socket.entered();
    this.#isAsked = true;
    const reply = await roomApi.joinMic(rid, position, 0, says);
    if (reply && reply.success !== false) return reply;
    this.#isAsked = false;
    this.#isByHand = false;
    if (!reply && this.isOpen) say("room_heard"); // only the answer got lost, and he has just read that it failed
    return reply;
  }

  /**
   * With the token that the room's line brought. It is another one when the service has begun anew: then the old one opens
   * nothing any more.
   */
  join(token: string) {
    const { life, events } = this.#room;
    if (this.#token && this.clientRole === 2) this.#isFound = true; // or he got it while his line was broken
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
    if (!this.#room.isMic) return;
    this.clientRole = 1;
    this.#isFound = true;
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
      runInAction(() => (this.joined = true));
      this.#setShut(false);
      await Agora.muteLocalAudioStream(this.muted);
      await Agora.setClientRole(this.clientRole);
      this.follow();
    } catch (error) {
      console.warn("No voice", error);
      if (turn.aborted) return;
      if (!this.isShut) Toast.show(R.string("room_no_voice"));
      this.#setShut(true);
      after(3000, turn, () => this.#session.join());
    }
  }

  /** Lets role and microphone follow the seat. One round at a time: what changes meanwhile gets a round of its own. */
  follow(): Sure;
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
    const { clientRole: role, muted } = this;
    const mustSit = config.property === "private" && !isOwner && purview !== "superadmin" && !game?.hasAudience;
    const hadTime = role === 1 || this.joined; // a service may need a moment to seat who has just come in
    if (mustSit && !position && hadTime) return room.dispose(R.string("room_has_no_listeners"));
    const mayTalk = position && game?.mayTalk?.(position);
    const now = { role, muted, isTurn: this.#isTurn, isFound: this.#isFound };
    const wish = voiceFor({ byHand: room.hasOwnPlace, seat: position, mode: config.mode, mayTalk, ...now });
    const isAsked = () => this.#isAsked && role === 2; // until he reads that it failed
    if (muted && !wish.muted && !isAsked() && !Util.isAppActive) return; // nobody goes on air while he looks at something else
    if (wish.role === 1 && role === 2 && !(await mayRecord())) return this.#giveUpSeat();
    if (this.#changed || room.life.aborted) return; // the question took its time: look again
    const isNews = role === 2 || this.#isFound;
    this.#isFound = false;
    this.#isTurn = wish.isTurn;
    const change = async () => {
      if (wish.muted !== muted || wish.role !== role) await this.#mute(wish.muted);
      if (wish.role !== role) await this.#setRole(wish.role);
    };
    if (isAsked() || wish.isTurn) await this.#byHand(change);
    else await change();
    if (!position || !isNews) return;
    this.#isAsked = false;
    if (wish.muted && mayTalk !== false) say(position.forbidden ? "room_u_was_closed_mic" : "room_not_heard");
  }

  async #byHand(change: () => Promise<void>) {
    this.#isByHand = true;
    await change().finally(() => (this.#isByHand = false));
  }

  /** For the host apart from the seats, who takes and leaves the microphone by hand. */
  async setRole(role: Voice["role"]) {
    await this.#byHand(async () => {
      await this.#mute(this.#room.config?.mode === "lock");
      await this.#setRole(role);
    });
  }

  /** What a tap on the microphone does: it turns what he wants, not what is heard at this moment. */
  async toggle() {
    if (this.muted) this.#explain();
    await this.#byHand(() => this.#mute(!this.muted));
    this.follow(); // a silenced seat stays silent
  }

  #explain() {
    if (this.hurdle) Toast.show(R.string(this.hurdle));
  }

  #setShut(isShut: boolean) {
    runInAction(() => (this.isShut = isShut));
  }

  async #mute(muted: boolean) {
    runInAction(() => (this.muted = muted));
    if (this.joined) await Agora.muteLocalAudioStream(muted);
  }

  async #setRole(role: Voice["role"]) {
    if (this.#room.life.aborted) return;
    runInAction(() => (this.clientRole = role));
    if (role === 1) this.#explain();
    if (this.joined) await Agora.setClientRole(role);
  }

  #hear({ type, message }: Record<string, unknown>) {
    const code = toInt(toMap(message).code);
    if (type === "onAudioVolumeIndication") this.speakers.hear(toMap(message).speakers);
    else if (type === "onAudioRouteChanged" && (message === "default" || message === "earpiece"))
      Agora.setEnableSpeakerphone(true).catch(() => {});
    else if (type === "onJoinChannelSuccess") this.#setShut(false);
    else if (type === "onLeaveChannel") this.#setShut(true);
    else if (type === "onConnectionInterrupted") {
      this.#setShut(true);
      Toast.show(R.string("room_voice_lost"));
    } else if (type === "onMicrophoneWithheld") {
      runInAction(() => (this.isWithheld = toMap(message).isWithheld === true));
      this.#explain();
    } else if (isMicrophoneSilent(toText(type), code)) mayRecord();
    else if (type === "onError") this.#fail(code);
  }

  /** Whoever cannot speak has just read why: nothing may take the place of that. */
  #giveUpSeat(): Sure;
  async #giveUpSeat() {
    const { rid, isMic, life } = this.#room;
    if (life.aborted) return;
    await this.#mute(true).catch(() => {}); // it may have failed as a whole
    if (isMic) await roomApi.leavelMic(rid, Session.uid, { toastSuccess: false });
    else await this.#setRole(2);
  }

  #fail(code: number) {
    const known = AgoraError[code];
    if (known?.level === 2) return this.#room.dispose(known.message);
    if (known) Toast.show(known.message);
    if (known?.level === 1) this.#giveUpSeat();
    if (code === 1027 || code === 1012) mayRecord();
  }
}

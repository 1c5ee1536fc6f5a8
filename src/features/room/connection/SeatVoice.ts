import { reaction } from "mobx";
import { Util } from "../../../base/phone/Util";
import { Session } from "../../../base/session/Session";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { R } from "../R";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import { decideVoiceRights } from "./decideVoiceRights";
import type { RoomVoice } from "./RoomVoice";
import { requestMicPermission } from "./requestMicPermission";
import { showMicrophoneNotice } from "./showMicrophoneNotice";

/** Lets the user's voice follow his seat, his turn in a game and the room's rules. */
export class SeatVoice {
  /** Whether the user is muted on his next seat at first, such as after he came by a link or got his old seat back. */
  startsMuted: boolean;
  readonly #room: ChatRoomData;
  readonly #voice: RoomVoice;
  #isTurn = false;
  /** Whether the user has just requested a seat himself. */
  #isAsked = false;
  /** Whether the app is requesting the seat that the user had before. */
  #isLedBack = false;
  #following = false;
  #changed = false;

  constructor(room: ChatRoomData, voice: RoomVoice, isChosen: boolean) {
    this.#room = room;
    this.#voice = voice;
    this.startsMuted = !isChosen;
    const options = { signal: room.life };
    reaction(
      () => ({ isMic: room.isMic, hasGame: !!room.game, isPlaying: room.game?.isRunning }),
      (now, before) => {
        if (!now.isMic || before.isMic) return;
        // players who come back to their game, and watchers of a removed one, get a seat without asking
        const isGiven = before.isPlaying || (before.hasGame && !now.hasGame);
        if (this.#isLedBack || (isGiven && !this.#isAsked)) this.startsMuted = true;
        this.#isLedBack = false;
      },
      options,
    );
    reaction(
      () => Util.isAppActive,
      () => this.follow(),
      options,
    );
  }

  /** Asks for a seat after the user's own tap, so that he needs no notice when his microphone opens. */
  async sitDown(position: number, says?: Parameters<typeof roomApi.joinMic>[3]) {
    const { rid, socket } = this.#room;
    await socket.entered();
    if (this.#room.life.aborted) return undefined; // the user has left the room
    this.#isAsked = true;
    this.#isLedBack = false;
    const reply = await roomApi.joinMic(rid, position, 0, says);
    if (reply && reply.success !== false) return reply;
    this.#isAsked = false;
    // the service has granted the seat, and only the response was lost: corrects the error that the user has just read
    if (!reply && this.#voice.isOpen) showMicrophoneNotice("room_heard");
    return reply;
  }

  /** Takes back a seat that the user lost against his will, if it is free. He is muted there at first. */
  async sitAgain(position: number): Promise<boolean> {
    const { rid, socket } = this.#room;
    await socket.entered();
    if (this.#room.life.aborted || this.#room.isMic || this.#room.positions[position]?.uid !== 0) return this.#room.isMic;
    this.#isLedBack = true;
    const reply = await roomApi.joinMic(rid, position, 0, { toastError: false, toastSuccess: false });
    if (!reply) await this.#room.loadConfig(); // perhaps only the response was lost
    const isTaken = reply ? reply.success !== false : this.#room.isMic;
    if (reply && !isTaken) this.#isLedBack = false;
    return isTaken;
  }

  /** Adapts the voice to the room's state, one run at a time. A change meanwhile leads to another run. */
  follow(): SafePromise;
  async follow() {
    this.#changed = true;
    if (this.#following) return;
    this.#following = true;
    while (this.#changed && !this.#room.life.aborted) {
      this.#changed = false;
      const round = this.#room.socket.isIn ? this.#followOnce() : this.#fallSilent();
      await round.catch((error) => console.warn("The voice does not follow", error));
    }
    this.#following = false;
  }

  /** Without a connection, mutes a user who has lost his seat or was silenced, but never opens the microphone. */
  async #fallSilent() {
    const { clientRole: role, muted } = this.#voice;
    const { position } = this.#room;
    if (role === 2 || muted) return;
    const wish = this.#wish();
    if (!wish?.muted) return;
    this.#isTurn = wish.isTurn;
    await this.#voice.change(wish);
    if (!position) showMicrophoneNotice("room_u_was_leaved_mic");
    else if (position.forbidden) showMicrophoneNotice("room_u_was_closed_mic");
  }

  #wish() {
    const { config, position, game, hasOwnPlace } = this.#room;
    if (!config) return undefined;
    const { clientRole: role, muted } = this.#voice;
    const mayTalk = position && game?.mayTalk?.(position);
    const now = { role, muted, isTurn: this.#isTurn, startsMuted: this.startsMuted };
    return { ...decideVoiceRights({ byHand: hasOwnPlace, seat: position, mode: config.mode, mayTalk, ...now }), mayTalk };
  }

  async #followOnce() {
    const { config, position, game, isOwner, purview, life, dispose } = this.#room;
    const wish = this.#wish();
    if (!config || !wish) return;
    const { clientRole: role, muted, joined } = this.#voice;
    const mustSit = config.property === "private" && !isOwner && purview !== "superadmin" && !game?.hasAudience;
    const hadTime = role === 1 || joined; // a new visitor may get his seat only after a moment, and must not be removed before
    if (mustSit && !position && hadTime) return dispose(R.string("room_has_no_listeners"));
    const isAsked = () => this.#isAsked && role === 2; // false once the request for a seat has failed
    if (wish.role === 1 && role === 2) {
      if (!isAsked() && !Util.isAppActive) return; // asks for the microphone only when the user is back in the app
      if (!(await requestMicPermission())) return this.giveUp();
    }
    // the state changed while the permission was requested: the next run handles it
    if (this.#changed || life.aborted) return;
    const isNews = role === 2 || this.startsMuted;
    this.startsMuted = false;
    this.#isTurn = wish.isTurn;
    if (wish.muted !== muted || wish.role !== role)
      await this.#voice.change(wish, isAsked() ? "tap" : wish.isTurn ? "turn" : undefined);
    if (!position || !isNews) return;
    this.#isAsked = false;
    if (wish.muted && wish.mayTalk !== false)
      showMicrophoneNotice(position.forbidden ? "room_u_was_closed_mic" : "room_not_heard");
  }

  /** Mutes the user and leaves his seat. Shows no notice, as he has just read the reason. */
  giveUp(): SafePromise;
  async giveUp() {
    const { rid, isMic, life } = this.#room;
    if (life.aborted) return;
    const role = isMic ? this.#voice.clientRole : 2;
    await this.#voice.change({ role, muted: true }).catch(() => {}); // the engine may have failed as a whole
    if (isMic) await roomApi.leavelMic(rid, Session.uid, { toastSuccess: false });
  }
}

import { makeAutoObservable, observableRef, reaction, runInAction } from "mobx";
import { MainChannel } from "../../../base/phone/MainChannel";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Agora } from "../../../link/Agora";
import { ChatRoomData } from "../session";
import { R } from "./R";
import { findSong, loadSongFile, type Music } from "./songs";

/** Whether the room can hear the user's music: he speaks there, and no call has taken the engine. */
function mayBeHeard() {
  const voice = ChatRoomData.instance?.voice;
  return voice?.clientRole === 1 && voice.hasEngine;
}
const tell = (text: string) => Toast.show(text);

/** Plays the user's music to his room, also while no page shows it. */
class Player {
  /** The song that was started last. Each start brings a new object. */
  song: Music | undefined = undefined;
  isPlaying = false;
  /** In percent. */
  volume = 50;
  /** In milliseconds; 0 while the engine plays nothing. */
  duration = 0;
  position = 0;
  readonly toggle = new AsyncAction((first: Music | undefined) => this.#toggle(first));
  #turn = Promise.resolve();
  #choices = 0;
  #forgetSeat = () => {};

  constructor() {
    makeAutoObservable(this, { song: observableRef, toggle: false }, { autoBind: true });
  }

  /** Starts a new choice. The returned function tells if it still counts: same room, no later choice, no call. */
  choose() {
    this.setVolume(this.volume); // opens the browser's player during the tap, as WebKit plays no song long after one
    const [choice, room] = [++this.#choices, ChatRoomData.instance];
    return () => choice === this.#choices && room === ChatRoomData.instance && room?.voice.hasEngine === true;
  }

  /** Plays a song from its beginning. Taps are handled in their order, so that the last song goes on. */
  play(id: number): Promise<void> {
    this.choose();
    this.#turn = this.#turn.then(() => this.#play(id)).catch(reportError);
    return this.#turn;
  }

  async #play(id: number) {
    const song = await findSong(id);
    if (!song) return tell(R.string("room_invalid_cant_play"));
    const file = await loadSongFile(song);
    if (!file) return tell(R.string("room_music_file_not_exits"));
    if (!mayBeHeard()) return tell(R.string("room_music_no_mic"));
    try {
      await Agora.startAudioMixing(typeof file === "string" ? file : await MainChannel.writeFile(file, "song"), false);
      await Agora.resumeAudioMixing();
      await Agora.adjustAudioMixingVolume(this.volume);
    } catch (error) {
      console.warn("The song does not play", error);
      await this.stop();
      return tell(R.string("room_music_broken"));
    }
    runInAction(() => {
      this.song = song;
      this.isPlaying = true;
    });
    await this.follow();
    // pauses without a seat: nobody else hears the song then, and no menu leads to the page that could end it
    this.#forgetSeat();
    this.#forgetSeat = reaction(mayBeHeard, (isHeard) => isHeard || this.#pause().catch(() => {}));
  }

  async #toggle(first: Music | undefined) {
    const song = this.song ?? first;
    if (!song) return tell(R.string("room_no_music_play"));
    if (!this.song || (await Agora.getAudioMixingDuration()) <= 0) return this.play(song.id);
    if (this.isPlaying) return this.#pause();
    if (!mayBeHeard()) return tell(R.string("room_music_no_mic"));
    await Agora.resumeAudioMixing();
    runInAction(() => (this.isPlaying = true));
  }

  async #pause() {
    runInAction(() => (this.isPlaying = false));
    await Agora.pauseAudioMixing();
  }

  /** Ends the song and forgets it. */
  async stop() {
    this.#forgetSeat();
    await Agora.stopAudioMixing().catch(() => {}); // fails if the engine has already closed
    runInAction(() => {
      this.song = undefined;
      this.isPlaying = false;
      this.duration = this.position = 0;
    });
  }

  /** Reads the duration and the position from the engine. */
  async follow() {
    if (!this.song) return;
    const [duration, position] = await Promise.all([Agora.getAudioMixingDuration(), Agora.getAudioMixingCurrentPosition()]);
    runInAction(() => {
      this.duration = Math.max(0, duration);
      this.position = Math.max(0, position);
    });
  }

  /** Moves to a position in the song, as a fraction from 0 to 1. */
  async seek(part: number) {
    const ms = Math.trunc(part * this.duration);
    this.position = ms;
    await Agora.setAudioMixingPosition(ms);
  }

  setVolume(percent: number) {
    this.volume = Math.trunc(percent);
    Agora.adjustAudioMixingVolume(this.volume).catch(() => {}); // without an engine the next song starts with this volume
  }
}

export const MusicController = new Player();

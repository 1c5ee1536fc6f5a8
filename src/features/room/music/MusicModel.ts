import { makeAutoObservable, observableRef, reaction, runInAction } from "mobx";
import { Toast } from "../../../kit/dialogs/Toast";
import { Query } from "../../../kit/loading/Query";
import { anySignal } from "../../../toolkit/anySignal";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { runEvery } from "../../../toolkit/timers";
import { DownloadManger } from "./DownloadManger";
import { MusicController } from "./MusicController";
import { canSearch, type FoundSong, searchSongs } from "./musicApi";
import { R } from "./R";
import { findSong, listSongs, loadSongFile, type Music, removeSong } from "./songs";

/** The songs of this phone, and the search for more. */
export class MusicModel {
  readonly songs: Query<Music[]>;
  readonly canSearch = canSearch;
  text = "";
  /** The results of a search, shown in place of the user's own songs. */
  found: readonly FoundSong[] | undefined = undefined;
  /** The ids of the results that are on this phone, as far as checked. */
  owned: ReadonlySet<number> = new Set();
  isSearching = false;
  showsVolume = false;
  readonly #life: AbortSignal;
  #request = new AbortController();

  constructor(life: AbortSignal) {
    this.#life = life;
    this.songs = new Query(life, listSongs);
    makeAutoObservable(this, { songs: false, found: observableRef, owned: observableRef }, { autoBind: true });
    MusicController.follow().catch(() => {});
    runEvery(250, life, MusicController.follow);
    reaction(() => MusicController.song, this.checkExists, { signal: life });
  }

  setText(text: string) {
    this.text = text;
  }

  /** Opens the panel with the volume, or closes it. */
  turnVolume() {
    this.showsVolume = !this.showsVolume;
  }

  endSearch() {
    this.#request.abort();
    this.isSearching = false;
    this.text = "";
    this.found = undefined;
    this.songs.reload();
  }

  /** Searches for songs. Only the newest search counts, and one that fails keeps the earlier results. */
  search(): SafePromise;
  async search() {
    if (!this.text) return this.endSearch();
    this.#request.abort();
    this.#request = new AbortController();
    const signal = anySignal(this.#life, this.#request.signal);
    this.isSearching = true;
    const found = await searchSongs(this.text).catch((error) => {
      if (signal.aborted) return undefined;
      console.warn("The search fails", error);
      Toast.show(R.string("room_request_error_retry"));
      return this.found;
    });
    if (signal.aborted) return;
    runInAction(() => {
      this.isSearching = false;
      if (found !== this.found) this.owned = new Set();
      this.found = found;
    });
  }

  /** Checks which songs are on this phone. Called when a song starts, as it may be a new one. */
  async checkExists() {
    if (!this.found) return this.songs.reload();
    const songs = await listSongs();
    runInAction(() => (this.owned = new Set(songs.map(({ id }) => id))));
  }

  /** Plays a result, and downloads it first if it is not on this phone. */
  async choose(song: FoundSong) {
    const own = await findSong(song.id);
    if (own && (await loadSongFile(own))) await MusicController.play(song.id);
    else await DownloadManger.instance.add(song);
  }

  async remove(song: Music) {
    if (MusicController.song?.id === song.id) await MusicController.stop();
    await removeSong(song);
  }
}

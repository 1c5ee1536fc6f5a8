/*
 * Fetches a song's file, saves the song and then lets `MusicController` play it. A map of
 * percentages doubles as the list of running downloads: an entry is there from the tap until the
 * download succeeds or fails.
 */
import { makeAutoObservable, observable, runInAction } from "mobx";
import { System } from "../../../base/phone/System";
import { downloadFile } from "../../../device/downloadFile";
import { Toast } from "../../../kit/dialogs/Toast";
import { downloadToPhone } from "../../../link/downloadToPhone";
import { MusicController } from "./MusicController";
import { type FoundSong, loadSongUrl } from "./musicApi";
import { R } from "./R";
import { saveSong, songFileName } from "./songs";

/** Downloads songs, also after their page has closed. A finished song plays if no other was chosen since. */
export class DownloadManger {
  static readonly instance = new DownloadManger();
  /** The progress of each download in percent, by the song's id. */
  readonly #progress = observable.map<number, number>();

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  exists = (id: number) => this.#progress.has(id);
  progressOf = (id: number) => this.#progress.get(id) ?? 0;

  /** Downloads a song, unless it is being downloaded already. */
  async add(song: FoundSong) {
    if (this.exists(song.id)) return;
    // Set before the first wait, so that a second tap on the same song ends at the check above.
    this.#progress.set(song.id, 0);
    // This too must precede the waiting: `choose` has to run during the tap, and it counts this
    // choice, so that a later one makes `isWanted` return false.
    const isWanted = MusicController.choose();
    try {
      await this.#fetch(song);
    } catch (error) {
      console.warn(`${song.name} cannot be had`, error);
      Toast.show(R.string("room_download_error_retry"));
      return;
    } finally {
      // Also runs after a failure; otherwise the song would count as being downloaded and could
      // not be tried again.
      runInAction(() => this.#progress.delete(song.id));
    }
    if (isWanted()) await MusicController.play(song.id);
  }

  async #fetch({ id, hash, name }: FoundSong) {
    let path = `${System.documentsDirectory}/music/${songFileName(id)}`;
    // With a total of 0 the progress stays as it was, which avoids a division by zero. 512 of 2048
    // bytes give 25.
    const count = (received: number, total: number) =>
      runInAction(() => total && this.#progress.set(id, Math.trunc((received * 100) / total)));
    const url = await loadSongUrl(hash);
    try {
      await downloadFile(url, path, count);
    } catch (error) {
      console.warn(`No page may read ${url}`, error);
      // The second way returns its own path, which replaces the planned one before the song is
      // saved.
      path = await downloadToPhone(url, songFileName(id), count);
    }
    await saveSong({ id, type: "kugou", name, path });
  }
}

import { makeAutoObservable, runInAction } from "mobx";
import type { SongOffer, SongsOpen, SongVerdict } from "../../../../../wire/songs";
import { System } from "../../../../base/phone/System";
import { Session } from "../../../../base/session/Session";
import { Toast } from "../../../../kit/dialogs/Toast";

type OnUpload = (name: string, file: Blob) => Promise<string | undefined>;

/**
 * Takes files from other devices until `life` ends. No browser can be reached from outside, so the service opens an address
 * for it and hands on what arrives there.
 */
export class Server {
  /** While other devices can reach it; empty until that is known. */
  address: string | undefined = "";
  readonly #onUpload: OnUpload;
  readonly #socket = new WebSocket(`${System.domain.replace(/^http/, "ws")}songs`);
  /** A song on its way here. */
  incoming: (SongOffer & { got: number }) | undefined = undefined;
  #pieces: Blob[] = [];

  /** `onUpload` says why a file is not taken. */
  constructor(onUpload: OnUpload, life: AbortSignal) {
    this.#onUpload = onUpload;
    makeAutoObservable(this);
    this.#socket.onopen = () => this.#socket.send(JSON.stringify({ token: Session.token }));
    this.#socket.onmessage = ({ data }: MessageEvent<string | Blob>) => this.#hear(data);
    this.#socket.onclose = ({ reason }) => {
      runInAction(() => Object.assign(this, { address: undefined, incoming: undefined }));
      if (reason && !life.aborted) Toast.show(reason);
    };
    life.addEventListener("abort", () => this.#socket.close(), { once: true });
  }

  #hear(data: string | Blob) {
    if (typeof data !== "string") return void this.#add(data);
    const told: SongsOpen | SongOffer = JSON.parse(data);
    this.#pieces = [];
    runInAction(() => Object.assign(this, "address" in told ? told : { incoming: { ...told, got: 0 } }));
  }

  async #add(piece: Blob) {
    const song = this.incoming;
    if (!song) return;
    this.#pieces.push(piece);
    runInAction(() => (song.got += piece.size));
    const isWhole = song.got >= song.size;
    this.#socket.send(JSON.stringify((isWhole ? { refusal: await this.#take(song) } : {}) satisfies SongVerdict));
  }

  async #take({ name }: SongOffer) {
    const refusal = await this.#onUpload(name, new Blob(this.#pieces)).catch((error) => `${error}`);
    runInAction(() => (this.incoming = undefined));
    return refusal ?? null;
  }
}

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
  #offer: SongOffer | undefined;
  #turn = Promise.resolve();

  /** `onUpload` says why a file is not taken. It gets one at a time. */
  constructor(onUpload: OnUpload, life: AbortSignal) {
    this.#onUpload = onUpload;
    makeAutoObservable(this);
    this.#socket.onopen = () => this.#socket.send(JSON.stringify({ token: Session.token }));
    this.#socket.onmessage = ({ data }: MessageEvent<string | Blob>) => this.#hear(data);
    this.#socket.onclose = ({ reason }) => {
      runInAction(() => (this.address = undefined));
      if (reason && !life.aborted) Toast.show(reason);
    };
    life.addEventListener("abort", () => this.#socket.close(), { once: true });
  }

  #hear(data: string | Blob) {
    if (typeof data === "string") {
      const told: SongsOpen | SongOffer = JSON.parse(data);
      if ("address" in told) runInAction(() => (this.address = told.address));
      else this.#offer = told;
      return;
    }
    const offer = this.#offer;
    if (offer) this.#turn = this.#turn.then(() => this.#take(offer, data));
  }

  async #take({ id, name }: SongOffer, file: Blob) {
    const refusal = await this.#onUpload(name, file).catch((error) => `${error}`);
    this.#socket.send(JSON.stringify({ id, refusal: refusal ?? null } satisfies SongVerdict));
  }
}

import { makeAutoObservable } from "mobx";
import type { IncomingSong, SongServerListeners } from "../../../../device/songServer";
import { showError, Toast } from "../../../../kit/dialogs/Toast";
import { SongServer } from "../../../../link/SongServer";

/** Receives songs from other devices until `life` ends. */
export class Server {
  /** The address for other devices. Empty until it is known, undefined if they cannot reach this one. */
  address: string | undefined = "";
  incoming: IncomingSong | undefined = undefined;

  /** `onUpload` returns the reason if a file is refused. */
  constructor(onUpload: SongServerListeners["onUpload"], life: AbortSignal) {
    makeAutoObservable(this, {}, { autoBind: true });
    SongServer.start({ onUpload, onPart: this.follow, onAddress: this.open }).catch((error) => {
      this.open(undefined);
      showError(error);
    });
    life.addEventListener("abort", () => SongServer.stop().catch(() => {}), { once: true });
  }

  open(address: string | undefined, why?: string) {
    this.address = address;
    if (why) Toast.show(why);
  }

  follow(song: IncomingSong | undefined) {
    this.incoming = song;
  }
}

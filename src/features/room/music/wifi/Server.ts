import { makeAutoObservable } from "mobx";
import type { IncomingSong, SongEars } from "../../../../device/songServer";
import { showError, Toast } from "../../../../kit/dialogs/Toast";
import { SongServer } from "../../../../link/SongServer";

/** Other devices bring songs to this one until `life` ends. */
export class Server {
  /** While they can reach it; empty until that is known. */
  address: string | undefined = "";
  incoming: IncomingSong | undefined = undefined;

  /** `onUpload` says why a file is not taken. */
  constructor(onUpload: SongEars["onUpload"], life: AbortSignal) {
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

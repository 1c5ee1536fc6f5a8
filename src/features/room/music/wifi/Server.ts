import { makeAutoObservable } from "mobx";
import { showError, Toast } from "../../../../kit/dialogs/Toast";
import { SongServer } from "../../../../link/SongServer";

type OnUpload = Parameters<typeof SongServer.start>[0]["onUpload"];
type Incoming = Parameters<Parameters<typeof SongServer.start>[0]["onPart"]>[0];

/** Other devices bring songs to this one until `life` ends. */
export class Server {
  /** While they can reach it; empty until that is known. */
  address: string | undefined = "";
  /** A song on its way here. */
  incoming: Incoming = undefined;

  /** `onUpload` says why a file is not taken. */
  constructor(onUpload: OnUpload, life: AbortSignal) {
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

  follow(song: Incoming) {
    this.incoming = song;
  }
}

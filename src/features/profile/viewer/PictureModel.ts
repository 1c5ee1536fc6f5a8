import { makeAutoObservable, runInAction } from "mobx";
import { MainChannel } from "../../../base/phone/MainChannel";
import { toText } from "../../../base/read";
import { MethodChannel } from "../../../device/channel";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import { downloadPicture } from "../../../kit/pictures/downloadPicture";
import { downloadToPhone } from "../../../link/downloadToPhone";
import { confirmAction } from "../confirmAction";
import { R } from "../R";

const photos = new MethodChannel("image_picker");

/** A picture in the viewer: loads it, and saves it to the phone's photos. */
export class PictureModel {
  /** The loaded fraction, from 0 to 1; undefined if it is unknown. */
  progress: number | undefined = 0;
  /** The loaded picture. Without `blob` if the storage allows it to be shown, but not downloaded. */
  readonly file: Query<{ blob?: Blob; address: string }>;
  readonly offer = new AsyncAction(() => this.#offer());

  constructor(
    readonly url: string,
    readonly life: AbortSignal,
  ) {
    this.file = new Query(life, () => this.#load());
    makeAutoObservable(this, { url: false, life: false, file: false, offer: false });
  }

  /** Goes on after the viewer is closed, so that the browser has the picture in its cache the next time. */
  async #load() {
    const blob = await downloadPicture(this.url, (part) => runInAction(() => (this.progress = part))).catch(console.warn);
    if (!blob) return { address: await this.#mayBeShown() };
    const address = URL.createObjectURL(blob);
    if (this.life.aborted) URL.revokeObjectURL(address);
    // revoked later, because the closing animation still shows the picture
    this.life.addEventListener("abort", () => setTimeout(URL.revokeObjectURL, 1000, address));
    return { blob, address };
  }

  /** Returns the address if an `<img>` can show it: some storages allow this, but refuse the download. */
  async #mayBeShown() {
    const image = new Image();
    image.src = this.url;
    await image.decode().catch(() => {
      throw new Error(R.string("photo_fails"));
    });
    return this.url;
  }

  async #offer() {
    const isWanted = await confirmAction(R.string("save_photo"));
    const file = this.file.value; // read after the menu, because the picture may have been loaded meanwhile
    if (!isWanted || !file || this.life.aborted) return;
    const source = await (file.blob ? MainChannel.writeFile(file.blob, "photo") : downloadToPhone(this.url, "photo"));
    Toast.show(toText(await photos.invokeMethod("saveToCameraRoll", { source })) || R.string("save_success"));
  }
}

import { makeAutoObservable, runInAction } from "mobx";
import { MainChannel } from "../../../base/phone/MainChannel";
import { toText } from "../../../base/read";
import { MethodChannel } from "../../../device/channel";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import { downloadPicture } from "../../../kit/pictures/downloadPicture";
import { fetchByPhone } from "../../../link/fetchByPhone";
import { confirmAction } from "../confirmAction";
import { R } from "../R";

const photos = new MethodChannel("image_picker");

/** One picture on its way to the screen, and from there to the phone's photos. */
export class PictureModel {
  /** How much of it is here, as far as anybody can tell. */
  progress: number | undefined = 0;
  /** Without its contents where it may be shown alone. */
  readonly file: Query<{ blob?: Blob; address: string }>;
  readonly offer = new AsyncAction(() => this.#offer());

  constructor(
    readonly url: string,
    readonly life: AbortSignal,
  ) {
    this.file = new Query(life, () => this.#load());
    makeAutoObservable(this, { url: false, life: false, file: false, offer: false });
  }

  /** A viewer that is closed meanwhile leaves the picture to the next one: the browser keeps it. */
  async #load() {
    const blob = await downloadPicture(this.url, (part) => runInAction(() => (this.progress = part))).catch(console.warn);
    if (!blob) return { address: await this.#mayBeShown() };
    const address = URL.createObjectURL(blob);
    if (this.life.aborted) URL.revokeObjectURL(address);
    this.life.addEventListener("abort", () => setTimeout(URL.revokeObjectURL, 1000, address)); // it still flies back
    return { blob, address };
  }

  /** A storage may let no page read its files, and still lets them be seen. */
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
    const file = this.file.value; // the whole picture may have come meanwhile
    if (!isWanted || !file || this.life.aborted) return;
    const source = await (file.blob ? MainChannel.writeFile(file.blob, "photo") : fetchByPhone(this.url, "photo"));
    Toast.show(toText(await photos.invokeMethod("saveToCameraRoll", { source })) || R.string("save_success"));
  }
}

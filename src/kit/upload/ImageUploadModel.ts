import { makeAutoObservable } from "mobx";
import type { RequestFields } from "../../../wire/requestSchema";
import type { UploadedImage } from "../../../wire/upload";
import { preparePicture, UnreadablePictureError } from "../../base/media/preparePicture";
import { XhrError } from "../../base/requests/XhrError";
import { pickFile } from "../../device/pickFile";
import type { SafePromise } from "../../toolkit/SafePromise";
import { showError, Toast } from "../dialogs/Toast";
import { uploadImage } from "./imageApi";

interface Options {
  /** What the picture is for, in the service's terms. */
  params?: RequestFields["upload/image"];
  /** Returns true if the caller shows the picture itself from now on. */
  onComplete(image: UploadedImage): boolean;
}

/** A place for one picture, from its selection to the service's response. */
export class ImageUploadModel {
  /** Object URL of the selected picture. Empty without one. */
  preview = "";
  /** Progress of the upload in percent, for `ProgressImage`. -1: none is running. */
  progress = -1;
  /** Whether the connection broke. The next tap then sends the same picture again. */
  failed = false;
  #picture: Blob | undefined;
  #isPicking = false;
  #sending = new AbortController();

  constructor(
    readonly options: Options,
    readonly life: AbortSignal,
  ) {
    makeAutoObservable(this, { options: false, life: false }, { autoBind: true });
    life.addEventListener("abort", () => this.take(undefined), { once: true });
  }

  get isSending() {
    return this.progress >= 0 && this.progress < 100;
  }

  tap() {
    if (!this.failed) return this.pick();
    Toast.dismiss(); // the toast was about the last upload
    return this.send();
  }

  /** Selects a picture and sends it. If the user cancels, the earlier selection is dropped, too. */
  private async pick() {
    if (this.#isPicking) return;
    this.#isPicking = true;
    const picture = await pickFile("image/*");
    this.#isPicking = false;
    if (this.life.aborted) return;
    this.take(picture);
    this.send();
  }

  private take(picture: Blob | undefined) {
    this.#sending.abort();
    URL.revokeObjectURL(this.preview);
    this.#picture = picture;
    this.preview = picture ? URL.createObjectURL(picture) : "";
    this.progress = -1;
    this.failed = false;
  }

  private send(): SafePromise;
  private async send() {
    if (!this.#picture) return;
    this.#sending = new AbortController();
    const { signal } = this.#sending;
    this.failed = false;
    this.progress = 0;
    try {
      const file = await preparePicture(this.#picture);
      this.finish(this.options.onComplete(await uploadImage(file, this.options.params ?? {}, this.count, signal)));
    } catch (error) {
      if (!signal.aborted) this.fail(error);
    }
  }

  /** Updates the progress, which stays at 99 until the service has accepted the picture. */
  private count(sent: number) {
    this.progress = Math.min(sent, 99);
  }

  private finish(isTaken: boolean) {
    if (isTaken) this.take(undefined);
    else this.progress = 100;
  }

  /** Frees the place if the picture was refused. After other errors the same one can be sent again. */
  private fail(error: unknown) {
    showError(error);
    if (error instanceof XhrError || error instanceof UnreadablePictureError) return this.take(undefined);
    this.progress = -1;
    this.failed = true;
  }
}

import { makeAutoObservable } from "mobx";
import type { RequestFields } from "../../../wire/requestSchema";
import type { UploadedImage } from "../../../wire/upload";
import { preparePicture, Unreadable } from "../../base/media/preparePicture";
import { XhrError } from "../../base/requests/XhrError";
import { pickFile } from "../../device/pickFile";
import type { SafePromise } from "../../toolkit/SafePromise";
import { showError, Toast } from "../dialogs/Toast";
import { sendImage } from "./imageApi";

interface Options {
  /** What the picture is for, as the service knows it. */
  params?: RequestFields["upload/image"];
  /** True: from now on the caller shows the picture himself. */
  onComplete(image: UploadedImage): boolean;
}

/** A place for one picture, from the choice to the service's answer. */
export class ImageUploadModel {
  /** The address of the chosen picture; empty without one. */
  preview = "";
  /** As `ProgressImage` takes it. */
  progress = -1;
  /** The line broke: the next tap sends the same picture again. */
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
    Toast.dismiss(); // it spoke of the last try
    return this.send();
  }

  /** Who leaves the chooser takes back what he chose before. */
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
      this.finish(this.options.onComplete(await sendImage(file, this.options.params ?? {}, this.count, signal)));
    } catch (error) {
      if (!signal.aborted) this.fail(error);
    }
  }

  /** Sent is not accepted: the cover opens with the answer. */
  private count(sent: number) {
    this.progress = Math.min(sent, 99);
  }

  private finish(isTaken: boolean) {
    if (isTaken) this.take(undefined);
    else this.progress = 100;
  }

  /** A picture that was refused would be refused again, so its place is free for another one. */
  private fail(error: unknown) {
    showError(error);
    if (error instanceof XhrError || error instanceof Unreadable) return this.take(undefined);
    this.progress = -1;
    this.failed = true;
  }
}

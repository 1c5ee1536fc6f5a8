/*
 * Holds the content of a report and sends it. Finished uploads arrive through a callback and join
 * the photo list; submitting first asks `missing` what is still needed and sends only if nothing
 * is. Success shows a notice and closes the page.
 */
import { makeAutoObservable } from "mobx";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { ImageUploadModel } from "../../../kit/upload/ImageUploadModel";
import type { Entry } from "../../../toolkit/PageStack";
import { confirmAction } from "../confirmAction";
import { reportUser } from "../profileApi";
import { R } from "../R";

/**
 * The screen reads this to decide whether to offer another upload.
 */
export const maxReportPhotos = 6;

/** The form to report a user. Its content is kept if the service cannot be reached. */
export class ReportModel {
  type = 1;
  text = "";
  photos: string[] = [];
  readonly upload: ImageUploadModel;
  readonly submit: AsyncAction<[]>;

  constructor(entry: Entry<{ uid: number }>) {
    const onComplete = ({ name }: { name: string }) => this.add(name);
    this.upload = new ImageUploadModel({ onComplete }, entry.life);
    this.submit = new AsyncAction(async () => {
      const missing = this.missing;
      if (missing) return Toast.show(missing);
      // A rejected request skips the notice and the closing, so the form stays open.
      await reportUser(entry.args.uid, this.type, this.text, this.photos);
      Toast.show(R.string("report_success_notice"));
      entry.close();
    });
    makeAutoObservable(this, { upload: false, submit: false }, { autoBind: true });
  }

  /**
   * Photos are checked before the text: with 1 photo and no text the user is asked for pictures,
   * with 2 and no text for the description.
   */
  get missing() {
    if (this.photos.length < 2) return R.string("upload_proof_picture");
    return this.text ? undefined : R.string("describe_the_report_content");
  }

  choose(type: number) {
    this.type = type;
  }
  write(text: string) {
    this.text = text;
  }
  add(photo: string) {
    this.photos.push(photo);
    return true;
  }
  remove(index: number) {
    this.photos.splice(index, 1);
  }

  async offerToRemove(index: number) {
    if (await confirmAction(R.string("delete"))) this.remove(index);
  }
}

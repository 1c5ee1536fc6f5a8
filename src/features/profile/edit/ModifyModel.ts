/*
 * Holds the state and actions behind the form for the user's own profile. Uploads and deletions
 * reload `profile`, and a change of user replaces it. Single fields take another path: a dialog
 * from `fieldDialogs` collects the value, and `saveField` sends it and stores it in `Session`,
 * with no reload.
 */
import { makeAutoObservable, reaction } from "mobx";
import type { EditableProfileField } from "../../../../wire/profile";
import type { Serial } from "../../../../wire/requestSchema";
import { reportStatistics } from "../../../base/reports/reports";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import { ImageUploadModel } from "../../../kit/upload/ImageUploadModel";
import type { Entry } from "../../../toolkit/PageStack";
import { confirmAction } from "../confirmAction";
import { R } from "../R";
import { deletePhoto, loadOwnProfile, type OwnProfile, saveField } from "./editApi";
import { fieldDialogs } from "./fieldDialogs";

/** The form for the user's own name, picture and the like. Each field is saved by itself. */
export class ModifyModel {
  readonly profile: Query<OwnProfile>;
  readonly face: ImageUploadModel;
  readonly photo: ImageUploadModel;
  /** One action for each field, so that the others can be changed while one is saved. */
  readonly change: Record<EditableProfileField, AsyncAction<[]>>;
  readonly remove: AsyncAction<[photo: Serial]>;

  constructor({ life }: Entry) {
    this.profile = new Query(life, loadOwnProfile);
    const reload = () => {
      this.profile.refresh();
      return true;
    };
    // Runs when a photo is uploaded. The name is compared with the photos loaded so far, so the
    // check must come before the reload, which would bring in the new photo itself.
    const add = ({ name }: { name: string }) => {
      if (this.profile.value?.photos.some(({ path }) => path === name)) Toast.show(R.string("photo_is_there"));
      return reload();
    };
    this.face = new ImageUploadModel({ params: { hook: "editIcon" }, onComplete: reload }, life);
    this.photo = new ImageUploadModel({ params: { hook: "editPhoto", id: "0" }, onComplete: add }, life);
    const change = (field: EditableProfileField) =>
      new AsyncAction(async () => {
        // Checked at each run, so a sex saved a moment ago already counts and no dialog opens.
        if (field === "sex" && this.hasSex) return Toast.show(R.string("gender_cant_modify_notice"));
        await fieldDialogs[field]((value) => saveField(field, value));
      });
    this.change = {
      ...{ name: change("name"), sex: change("sex"), birthday: change("birthday") },
      ...{ sign: change("sign"), job: change("job") },
    };
    this.remove = new AsyncAction(async (photo) => {
      // The list is reloaded after a failure too, since the photo may be gone although no answer
      // came. `finally` passes the failure on to the action.
      if (await confirmAction(R.string("delete"))) await deletePhoto(photo).finally(this.profile.refresh); // the response may get lost
    });
    // The excluded members are set once and not replaced, which leaves `hasSex` as a computed
    // value.
    makeAutoObservable(this, { profile: false, face: false, photo: false, change: false, remove: false });
    // Does not run for the uid at the start, only when it changes, so the first load is not
    // repeated. Ends with `life`.
    reaction(() => Session.uid, this.profile.replace, { signal: life });
    reportStatistics("profile.edit");
  }

  /** Whether the sex is set, after which it cannot be changed. */
  get hasSex() {
    return (Session.sex ?? 0) > 0;
  }
}

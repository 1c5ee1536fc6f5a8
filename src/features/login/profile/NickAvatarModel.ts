/*
 * Collects the picture, the nickname and an optional invitation code for the first page of the
 * profile. The picture comes from the session or an upload, and the code from the clipboard or the
 * user. `next` checks the first two and passes everything on, together with `told`, the notes that
 * the later pages write and this one reads.
 */
import { makeAutoObservable, runInAction } from "mobx";
import { Session } from "../../../base/session/Session";
import { readClipboard } from "../../../device/clipboard";
import { Toast } from "../../../kit/dialogs/Toast";
import { ImageUploadModel } from "../../../kit/upload/ImageUploadModel";
import type { Entry } from "../../../toolkit/PageStack";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { stack } from "../../../toolkit/stack";
import type { SignUpProfile } from "../loginApi";
import { R } from "../R";

export class NickAvatarModel {
  icon = Session.icon ?? "";
  nickName = "";
  inviteCode = "";
  readonly upload: ImageUploadModel;
  readonly told: SignUpProfile["told"] = {};

  constructor(entry: Entry) {
    entry.ownsEdge = true;
    this.upload = new ImageUploadModel(
      {
        onComplete: ({ name }) => {
          // The upload calls back outside of any MobX action, so the change needs its own.
          runInAction(() => (this.icon = name));
          return true;
        },
      },
      entry.life,
    );
    makeAutoObservable(this, { upload: false }, { autoBind: true });
    this.findInvitation();
  }

  setNickName(text: string) {
    this.nickName = text;
  }

  setInviteCode(text: string) {
    this.inviteCode = text;
  }

  /** Takes the code of an invitation out of the clipboard. A user who does not allow this types it. */
  findInvitation(): SafePromise;
  async findInvitation() {
    // The whole clipboard text has to match: "￥invitecode/A7￥" gives "A7", and other text gives
    // undefined.
    const [, code] = /^￥invitecode\/(.*)￥$/s.exec(await readClipboard()) ?? [];
    // Reading the clipboard takes time, so a code typed in the meantime is kept.
    if (code !== undefined && !this.inviteCode) this.setInviteCode(code);
  }

  next() {
    const { icon } = this;
    const nickName = this.nickName.trim();
    if (!icon) return Toast.show(R.string("please_select_a_photo_for_icon"));
    if (!nickName) return Toast.show(R.string("nickname_cant_be_null"));
    // Cleared before going on, so that a second refusal of the same field counts as a change and
    // asks for it again.
    this.told.refused = undefined;
    stack.push("/loginProfile/gender", { icon, nickName, inviteCode: this.inviteCode.trim(), told: this.told });
  }
}

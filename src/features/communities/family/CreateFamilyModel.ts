/*
 * Holds the form for founding a family and sends it. The upload fills in the icon, the form
 * screens fill in prefix and name, and reason gives the first gap it finds. A submit shows that
 * gap as a toast, or else creates the family, closes the page and may open the family's chat.
 */
import { makeAutoObservable } from "mobx";
import { getManager } from "../../../base/managers";
import { isOutcomeUnknown } from "../../../base/requests/XhrError";
import { Toast } from "../../../kit/dialogs/Toast";
import { openFormScreen } from "../../../kit/form/openFormScreen";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { ImageUploadModel } from "../../../kit/upload/ImageUploadModel";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { createFamily } from "./familyApi";

/** The form to found a family. */
export class CreateFamilyModel {
  prefix = "";
  name = "";
  icon = "";
  agrees = false;
  readonly cover: ImageUploadModel;
  readonly submit: AsyncAction<[]>;

  constructor(entry: Entry) {
    const { life, close, stack } = entry;
    const onComplete = ({ name }: { name: string }) => {
      this.setIcon(name);
      return true;
    };
    this.cover = new ImageUploadModel({ params: { hook: "fleet" }, onComplete }, life);
    this.submit = new AsyncAction(async () => {
      if (this.reason) return Toast.show(this.reason);
      const { prefix, name, icon } = this;
      // If the outcome is unknown, the family may exist in spite of the error, so the message gets
      // an additional text in front. Other errors pass unchanged.
      const targetId = await createFamily({ prefix, name, icon }).catch((error) => {
        throw isOutcomeUnknown(error) ? new Error(R.string("network_retry") + error.message) : error;
      });
      if (life.aborted) return;
      // Read before close, which takes this page off the stack. If another page lies on top, the
      // chat does not open over it.
      const isSeen = stack.top === entry;
      Toast.show(R.string("fleet_created"));
      close();
      if (targetId > 0 && isSeen) getManager("chat").openUserChatScreen({ type: "group", targetId, title: name });
    });
    // Binding lets the screen take edit and toggle off the model and pass them on as handlers.
    makeAutoObservable(this, { cover: false, submit: false }, { autoBind: true });
  }

  /** Why the family cannot be created yet. */
  get reason(): string | undefined {
    if (!this.prefix) return R.string("fleet name can not be empty");
    if (!this.name) return R.string("fleet_title_empty");
    if (!this.icon) return R.string("select_an_image");
    return this.agrees ? undefined : R.string("must_agree");
  }

  setIcon(icon: string) {
    this.icon = icon;
  }

  toggle() {
    this.agrees = !this.agrees;
  }

  async edit(field: "prefix" | "name") {
    const config =
      field === "prefix"
        ? { title: R.string("fill_in_fleet_name"), maxLength: 4, tip: R.string("fleet_tips") }
        : { title: R.string("fill_in_fleet_title") };
    const text = await openFormScreen({ ...config, value: this[field], allowEmpty: false });
    // An undefined result leaves the field as it was.
    if (text !== undefined) this.#set(field, text);
  }

  #set(field: "prefix" | "name", text: string) {
    this[field] = text;
  }
}

/*
 * Holds the list of skills with the user's applications, and decides where a tap on a skill leads.
 * The list is reloaded through `keepFresh`, and a tap waits for the latest reload before it judges
 * what the user still lacks.
 */
import { getManager } from "../../../base/managers";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import type { Entry } from "../../../toolkit/PageStack";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { stack } from "../../../toolkit/stack";
import { type Categories, loadCategories, type SkillCategory } from "../certificateApi";
import { R } from "../R";

export class CategoryModel {
  readonly list: Query<Categories>;
  /**
   * The latest reload. It starts out resolved, so a tap before any reload goes ahead.
   */
  #news: SafePromise = Promise.resolve();

  constructor(entry: Entry) {
    this.list = new Query(entry.life, loadCategories);
    keepFresh(entry, () => (this.#news = this.list.reload()));
  }

  /**
   * Gives -1 for a skill without an application, which is also what the form page takes as "none".
   */
  stateOf = ({ cid }: SkillCategory) => this.list.value?.requested.find((one) => one.cid === cid)?.verifyState ?? -1;

  /** Opens the application form, or else the page for what it requires: a phone number, a profile, a clear portrait. */
  async choose(item: SkillCategory) {
    await abortIfLeft(this.#news); // waits for the reload, as the user may have just added what was missing
    // Must be read after the wait, or the user would be judged by the list from before the reload.
    const { hasPhone, isNew, hasClearFace, noCover = [] } = this.list.value ?? {};
    if (!hasPhone) return void getManager("settings").openBindScreen();
    if (isNew) return void getManager("login").openLoginProfile();
    if (!hasClearFace) return void this.#askForFace();
    // Reached once phone, profile and portrait are there, checked in this order; one tap leads to
    // one missing thing at a time.
    stack.push("/certificate", { item, verifyState: this.stateOf(item), noCover: noCover.includes(item.cid) });
  }

  /**
   * The dialog has no negative button. The picture screen opens only if the answer is truthy.
   */
  async #askForFace() {
    const question = { title: R.string("notice"), text: R.string("change_big_photo_notice"), positive: R.string("sure") };
    const isSure = await ConfirmDialog.show({ ...question, negative: false });
    if (isSure) getManager("personaldata").openImageModifyScreen();
  }
}

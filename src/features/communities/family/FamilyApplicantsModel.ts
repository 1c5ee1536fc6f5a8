import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { answerApplicant } from "../memberApi";
import { R } from "../R";
import { type ListedMember, loadFamilyMembers } from "./familyApi";

/** Applicants for a family, also rejected ones. Only a reload shows the outcome of a decision. */
export class FamilyApplicantsModel {
  readonly people: Query<ListedMember[]>;
  readonly answer: AsyncAction<[uid: number, isWelcome: boolean]>;

  constructor(entry: Entry<{ groupId: number }>) {
    const { groupId } = entry.args;
    const load = async (signal: AbortSignal) => (await loadFamilyMembers(groupId, "verify,reject", signal)).people;
    this.people = new Query(entry.life, load);
    keepFresh(entry, this.people.reload);
    this.answer = new AsyncAction(async (uid, isWelcome) => {
      // refreshes after a failure, too, because another manager may have decided before
      await answerApplicant({ groupId, uid }, isWelcome).finally(() => this.people.refresh());
      Toast.show(R.string("operation_success"));
    });
  }
}

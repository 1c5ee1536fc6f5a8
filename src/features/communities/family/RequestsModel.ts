import { Toast } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { keepTrue } from "../../../kit/loading/keepTrue";
import { Loaded } from "../../../kit/loading/Loaded";
import type { Entry } from "../../../toolkit/PageStack";
import { answerApplicant } from "../memberApi";
import { R } from "../R";
import { type Listed, loadPeople } from "./familyApi";

/** Who asks to join, and who was turned away. Only the service's own list tells what became of an answer. */
export class RequestsModel {
  readonly people: Loaded<Listed[]>;
  readonly answer: Attempt<[uid: number, isWelcome: boolean]>;

  constructor(entry: Entry<{ groupId: number }>) {
    const { groupId } = entry.args;
    const load = async (signal: AbortSignal) => (await loadPeople(groupId, "verify,reject", signal)).people;
    this.people = new Loaded(entry.life, load);
    keepTrue(entry, this.people.reload);
    this.answer = new Attempt(async (uid, isWelcome) => {
      await answerApplicant({ groupId, uid }, isWelcome).finally(() => this.people.refresh()); // somebody else may have answered
      Toast.show(R.string("operation_success"));
    });
  }
}

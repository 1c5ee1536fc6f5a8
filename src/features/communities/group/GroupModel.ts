/*
 * Holds the state and the actions of a group's page. The constructor ties the loading to the life
 * of the page entry and wires up the reload and the quitting; the arrow functions at the end open
 * further pages for the same group. Each load replaces the group as a whole, but hands the former
 * list of other members to the new one.
 */
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import type { PersonSummary } from "../../../kit/people/PersonRow";
import { Im } from "../../../link/im/Im";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { GroupNotifications } from "../GroupNotifications";
import { SearchableMembers } from "../members/SearchableMembers";
import { R } from "../R";
import { type Group, loadGroup, quitGroup } from "./groupApi";

export interface ShownGroup extends Group {
  /** The members without the user. */
  others: SearchableMembers<PersonSummary>;
}

/** A group of friends, as its members see it. Reloads when the user returns from another page. */
export class GroupModel {
  /**
   * Comes from the page that opened this one, so there is a title before the group has loaded.
   */
  readonly title: string;
  readonly group: Query<ShownGroup>;
  readonly notices: GroupNotifications;
  readonly quit: AsyncAction<[]>;
  readonly #groupId: number;

  constructor(entry: Entry<{ groupId: number; title: string }>) {
    const { args, life, close } = entry;
    const { groupId, title } = args;
    this.#groupId = groupId;
    this.title = title;
    this.notices = new GroupNotifications(groupId);
    // this.group is read after the await, when the constructor has already assigned it; read
    // earlier, it could still be undefined. On the first load it has no value, so there is no
    // former list to pass on.
    this.group = new Query(life, async (signal) => {
      const group = await loadGroup(groupId, signal);
      const others = group.members.filter(({ uid }) => uid !== Session.uid);
      return { ...group, others: new SearchableMembers(others, this.group.value?.others) };
    });
    // Has to follow the assignment above, since it takes reload from the query.
    keepFresh(entry, this.group.reload);
    // The order matters: nothing is sent before the user agrees, and the conversation is removed
    // only after the service has let him leave. If quitGroup fails, the conversation stays and the
    // page remains open.
    this.quit = new AsyncAction(async () => {
      if (!(await ConfirmDialog.show({ title: R.string("tips"), text: R.string("leave_group_notice") }))) return;
      await quitGroup(groupId);
      await Im.removeConversation("group", `${groupId}`).catch(console.warn); // the user has left all the same
      close();
    });
  }

  /**
   * An arrow function, because the screen passes it on without the model. The notice follows the
   * outcome of the turn, so a failed one is reported too.
   */
  turnNotices = async (wished: boolean) => {
    const isDone = await this.notices.turn(wished);
    Toast.show(R.string(isDone ? "setting_success" : "setting_failed"));
  };

  manage = () => stack.push("/groupsetting", { groupId: this.#groupId });
  add = () => stack.push("/groupcreate", { groupId: this.#groupId, uid: 0 });
  show = (uid: number) => stack.push("/groupperoninfo", { groupId: this.#groupId, uid });
}

/*
 * Lets the user pick friends and puts them into a new group, which has the id 0, or into an
 * existing group or family. The id decides once, at construction, which friends the picker loads
 * and which request a submit sends.
 */
import { when } from "mobx";
import { getManager } from "../../../base/managers";
import { System } from "../../../base/phone/System";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { FriendPicker } from "../../../kit/people/FriendPicker";
import type { PersonSummary } from "../../../kit/people/PersonRow";
import type { Entry } from "../../../toolkit/PageStack";
import { addToFamily, type FamilyFriend, loadFamilyFriends } from "../family/familyApi";
import { addToGroup, createGroup, loadGroupFriends } from "../group/groupApi";
import type { MemberKey } from "../memberApi";
import { R } from "../R";

/** Adds friends to a new group, or to an existing group or family. */
export class AddFriendsModel {
  readonly isNew: boolean;
  readonly picker: FriendPicker<PersonSummary & Partial<FamilyFriend>>;
  readonly submit: AsyncAction<[]>;

  constructor({ args, life, close }: Entry<MemberKey>) {
    const { groupId, uid } = args;
    const isFamily = System.isFamily(groupId);
    this.isNew = groupId === 0;
    this.picker = new FriendPicker(life, (signal) =>
      isFamily ? loadFamilyFriends(groupId, signal) : loadGroupFriends(args, signal),
    );
    const { friends, toggle } = this.picker;
    const chooseFirst = () => {
      const first = friends.value?.find(({ friend }) => friend.uid === uid);
      if (first) toggle(first.friend);
    };
    // The friends arrive later, so the choice waits for the first list. It is made once: a second
    // toggle after a reload could undo it. A uid of 0 chooses nobody.
    if (uid) when(() => friends.value !== undefined, chooseFirst, { signal: life });
    this.submit = new AsyncAction(async () => {
      const uids = this.picker.chosen.map((friend) => friend.uid);
      if (!uids.length) return Toast.show(R.string("select_one_friend"));
      if (!this.isNew) await (isFamily ? addToFamily : addToGroup)(groupId, uids);
      const mustProve = this.isNew ? await createGroup(uids, life) : 0;
      if (life.aborted) return;
      // A result of 1 or 2 opens the dialog of that type and leaves this page open with its
      // choice. Additions to an existing group count as 0 and go on to close.
      if (mustProve === 1 || mustProve === 2) return void getManager("main").openAuthDialog({ type: mustProve });
      close();
      Toast.show(R.string("fleet_add_success"));
    });
  }
}

/*
 * Shows the page for adding friends. The list and the icon preview share the model's picker, so
 * the preview follows each choice, and the button at the bottom runs the model's submit.
 */
import { observer } from "mobx-react-lite";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { FriendPickerView } from "../../../kit/people/FriendPickerView";
import type { Entry } from "../../../toolkit/PageStack";
import type { MemberKey } from "../memberApi";
import { R } from "../R";
import { AddFriendsModel } from "./AddFriendsModel";
import { GroupIconPreview } from "./GroupIconPreview";
import { joinObstacleOf } from "./joinObstacleOf";

export const open = (entry: Entry<MemberKey>) => new AddFriendsModel(entry);

export const View = observer(function AddScreen({ model: { isNew, picker, submit } }: { model: AddFriendsModel }) {
  // Serves both as the page's title and as the button's label.
  const title = R.string(isNew ? "create_group" : "fleet_add_member");
  const foot = (
    <BottomButton busy={submit.busy} onTap={submit.run}>
      {title}
    </BottomButton>
  );
  // The reasons depend on a friend's state, which is optional in the picker: a friend without one
  // gets an empty reason.
  return (
    <OverflowScaffold appBar={<BaseAppBar title={title} />} bottomNavigationBar={foot}>
      <FriendPickerView
        of={picker}
        label={`${R.string("fleet_add_member")}:`}
        picture={<GroupIconPreview of={picker} />}
        reasonOf={joinObstacleOf}
      />
    </OverflowScaffold>
  );
});

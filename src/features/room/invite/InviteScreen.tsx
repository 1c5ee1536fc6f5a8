/*
 * Lets the user pick friends and invite them into a room. The model made by `open` owns both
 * halves of the page: its picker feeds the list, and its `submit` action drives the button.
 */
import { observer } from "mobx-react-lite";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { FriendPickerView } from "../../../kit/people/FriendPickerView";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "./R";
import { RoomInviteModel } from "./RoomInviteModel";

export const open = (entry: Entry<{ rid: number }>) => new RoomInviteModel(entry);

export const View = observer(function InviteScreen({ model: { picker, submit } }: { model: RoomInviteModel }) {
  // The button is disabled while the list of friends is missing or empty. It does not depend on
  // how many are chosen; `submit` checks that itself and shows a notice.
  const foot = (
    <BottomButton disabled={!picker.friends.value?.length} busy={submit.busy} onTap={submit.run}>
      {R.string("room_invite_join")}
    </BottomButton>
  );
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("room_invite_friend")} />} bottomNavigationBar={foot}>
      <FriendPickerView of={picker} label={`${R.string("room_add_member")}:`} />
    </OverflowScaffold>
  );
});

/*
 * Draws a group's page: its number and settings, a button for adding people, and the other
 * members. View sets up the frame and leaves loading and errors to QueryView, which calls Content
 * once there is a group. Content shows or hides the controls by the user's rights and passes every
 * tap on to the model, so no state of the group is kept here.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { ListSectionWrapper } from "../../../kit/lists/ListSectionWrapper";
import { ListTile } from "../../../kit/lists/ListTile";
import { SwitchListTile } from "../../../kit/lists/SwitchListTile";
import { QueryView } from "../../../kit/loading/QueryView";
import { NumText } from "../../../kit/marks/NumText";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { PersonSummary } from "../../../kit/people/PersonRow";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { GroupMember } from "../members/GroupMember";
import { PeopleList } from "../members/PeopleList";
import { R } from "../R";
import { GroupModel, type ShownGroup } from "./GroupModel";
import css from "./GroupScreen.module.css";

export const open = (entry: Entry<{ groupId: number; title: string }>) => new GroupModel(entry);

export const View = observer(function GroupScreen({ model }: { model: GroupModel }) {
  const { title, group, quit } = model;
  // Stands outside QueryView and needs nothing from the loaded group, so the user can quit even
  // while the group is loading or could not be loaded.
  const foot = (
    <BottomButton kind="plain" busy={quit.busy} onTap={quit.run}>
      {R.string("quit_group")}
    </BottomButton>
  );
  // The loaded name wins, then the title from the page entry, then a general text. The name is
  // tested with || so that an empty one also gives way.
  return (
    <OverflowScaffold
      appBar={<BaseAppBar title={group.value?.name || title || R.string("manage_group")} />}
      bottomNavigationBar={foot}
    >
      <QueryView of={group}>{(shown) => <Content group={shown} model={model} />}</QueryView>
    </OverflowScaffold>
  );
});

const Content = observer(function Content({ group, model }: { group: ShownGroup; model: GroupModel }) {
  // Taken off the model and called bare, which works because these are arrow function fields of
  // GroupModel.
  const { notices, turnNotices, manage, add, show } = model;
  // Created once, so the list gets the same function on every render, with the show of the first
  // model.
  const [draw] = useState(() => (who: PersonSummary) => <GroupMember who={who} onTap={() => show(who.uid)} />);
  // The founder has both rights whatever the flags say. For another member with allow_manage false
  // and allow_invite true, the row for managing is missing and the button for adding is there.
  // With nobody in others.rows the list is left out.
  const { id, isFounder, allow_manage, allow_invite, others } = group;
  return (
    <>
      <ListSectionWrapper showDivider>
        <ListTile title={R.string("group_num")} subTitle={<NumText>{id}</NumText>} hasArrow={false} />
        {(isFounder || allow_manage) && <ListTile title={R.string("manage_group")} onTap={manage} />}
        <SwitchListTile title={R.string("group_msg_notification")} value={notices.isOn} onChanged={turnNotices} />
      </ListSectionWrapper>
      {(isFounder || allow_invite) && (
        <button type="button" className={css.add} onClick={add}>
          <span>
            <Picture src={R.imagePath("group_add_member.svg")} />
          </span>
          {R.string("fleet_add_member")}
          <Picture src={R.imagePath("go.svg")} width={16} />
        </button>
      )}
      {others.rows.length > 0 && <PeopleList of={others} draw={draw} />}
    </>
  );
});

/*
 * Lets the user invite friends into a family, split into two tabs by sex. The model loads the
 * friends once for both tabs and holds the chosen tab; View filters the loaded list by it, so
 * changing tabs here is a matter of drawing. List shows the filtered friends or an empty notice,
 * and Row sends the invitation through the model and asks it who is already invited.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { getManager } from "../../../base/managers";
import { Button } from "../../../kit/controls/Button";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { QueryView } from "../../../kit/loading/QueryView";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { PersonRow } from "../../../kit/people/PersonRow";
import type { Entry } from "../../../toolkit/PageStack";
import { VirtualList } from "../../../toolkit/VirtualList";
import { joinObstacleOf } from "../adding/joinObstacleOf";
import { R } from "../R";
import { FamilyInviteModel } from "./FamilyInviteModel";
import type { FamilyFriend } from "./familyApi";
import css from "./InviteScreen.module.css";

export const open = (entry: Entry<{ groupId: number }>) => new FamilyInviteModel(entry);

export const View = observer(function InviteScreen({ model }: { model: FamilyInviteModel }) {
  // The numbers are compared with the sex that the service sent. A friend with another number,
  // such as 0, passes neither filter and appears under no tab.
  const tabs = [
    { sex: 2, title: R.string("female") },
    { sex: 1, title: R.string("male") },
  ] as const;
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("fleet_invite")} />}>
      <QueryView of={model.friends}>
        {(friends) => (
          <>
            <div className={css.tabs} role="tablist" data-at={model.sex}>
              {tabs.map(({ sex, title }) => (
                <button key={sex} type="button" role="tab" aria-selected={sex === model.sex} onClick={() => model.show(sex)}>
                  {title}
                </button>
              ))}
            </div>
            <List friends={friends.filter(({ sex }) => sex === model.sex)} model={model} />
          </>
        )}
      </QueryView>
    </OverflowScaffold>
  );
});

const keyOf = ({ uid }: FamilyFriend) => uid;

const List = observer(function List({ friends, model }: { friends: FamilyFriend[]; model: FamilyInviteModel }) {
  // The state initializer runs once, so draw stays the same function on every render. It keeps the
  // model of the first render; what changes later reaches a row because Row is an observer itself.
  const [draw] = useState(() => (friend: FamilyFriend) => <Row friend={friend} model={model} />);
  // The list is already filtered, so the notice can appear on one tab while the other has friends.
  // Tapping it refreshes the friends of both.
  return friends.length ? (
    <VirtualList rows={friends} keyOf={keyOf} draw={draw} />
  ) : (
    <ErrorData message={R.string("no_friends")} onTap={model.friends.refresh} empty />
  );
});

const Row = observer(function Row({ friend, model }: { friend: FamilyFriend; model: FamilyInviteModel }) {
  const { uid, title, online, seen } = friend;
  // An obstacle replaces the button's label and disables it. A friend who was invited already has
  // a disabled button too, but without an obstacle it keeps the usual label.
  const reason = joinObstacleOf(friend);
  return (
    <PersonRow
      who={friend}
      badges={<TitleBadge title={title} />}
      line={online ? R.string("online") : seen}
      end={
        <Button size="small" disabled={!!reason || model.isInvited(uid)} onTap={() => model.invite(friend)}>
          {reason || R.string("fleet_invite")}
        </Button>
      }
      onTap={() => getManager("personaldata").openImageScreen(uid)}
    />
  );
});

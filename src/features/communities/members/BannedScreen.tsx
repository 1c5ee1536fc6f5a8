/*
 * Lists the people banned from one group and opens a person's card when a row is tapped. `open`
 * builds the model from the page's entry: a query, tied to the entry's life, that loads the list
 * for the group id. The view passes that query to `QueryView`, which gives the loaded people to
 * the callback that draws the rows.
 */
import { observer } from "mobx-react-lite";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { PersonSummary } from "../../../kit/people/PersonRow";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { loadBannedMembers } from "../group/groupApi";
import { R } from "../R";
import { GroupMember } from "./GroupMember";

interface Model {
  groupId: number;
  people: Query<PersonSummary[]>;
}

export function open(entry: Entry<{ groupId: number }>): Model {
  const { groupId } = entry.args;
  const people = new Query(entry.life, (signal) => loadBannedMembers(groupId, signal));
  keepFresh(entry, people.reload);
  return { groupId, people };
}

/** The people who are banned from a group. */
export const View = observer(function BannedScreen({ model: { groupId, people } }: { model: Model }) {
  // The card is found by group and uid together. A row knows only its person, so the group id
  // comes from the model.
  const show = (uid: number) => stack.push("/groupperoninfo", { groupId, uid });
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("manage_group")} />}>
      <QueryView of={people} empty={R.string("no_one_in_blacklist")}>
        {(banned) => banned.map((who) => <GroupMember key={who.uid} who={who} onTap={() => show(who.uid)} />)}
      </QueryView>
    </OverflowScaffold>
  );
});

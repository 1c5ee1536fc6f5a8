import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { getManager } from "../../../base/managers";
import { Button } from "../../../kit/controls/Button";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { PersonRow } from "../../../kit/people/PersonRow";
import { userRelations } from "../../../link/userRelations";
import type { Entry } from "../../../toolkit/PageStack";
import { VirtualList } from "../../../toolkit/VirtualList";
import { R } from "../R";
import { type BlockedUser, loadBlacklist } from "./blacklistApi";

interface Model {
  list: Query<BlockedUser[]>;
  remove: AsyncAction<[uid: number]>;
  draw(person: BlockedUser): ReactNode;
}

const keyOf = ({ uid }: BlockedUser) => uid;

export function open({ life }: Entry): Model {
  const list = new Query(life, loadBlacklist);
  const remove = new AsyncAction(async (uid: number) => {
    await userRelations.unblock(uid);
    Toast.show(R.string("blacklist_removed"));
    await list.refresh();
  });
  return { list, remove, draw: (person) => <Row person={person} remove={remove} /> };
}

export const View = observer(function BlackListScreen({ model: { list, draw } }: { model: Model }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("blacklist_screen_title")} />}>
      <QueryView of={list} empty={R.string("blacklist_empty")}>
        {(people) => <VirtualList rows={people} keyOf={keyOf} draw={draw} />}
      </QueryView>
    </OverflowScaffold>
  );
});

const Row = observer(function Row({ person, remove }: { person: BlockedUser; remove: Model["remove"] }) {
  const openProfile = () => getManager("personaldata").openImageScreen(person.uid);
  return (
    <PersonRow
      who={person}
      size={56}
      line={person.sign}
      end={
        <Button kind="line" size="small" busy={remove.busy} onTap={() => remove.run(person.uid)}>
          {R.string("blacklist_remove")}
        </Button>
      }
      onTap={openProfile}
    />
  );
});

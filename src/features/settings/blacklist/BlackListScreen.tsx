import { observer } from "mobx-react-lite";
import { getManager, hasManager } from "../../../base/managers";
import { Attempt } from "../../../kit/Attempt";
import { BaseAppBar } from "../../../kit/BaseAppBar";
import { Button } from "../../../kit/Button";
import { Loaded } from "../../../kit/Loaded";
import { LoadedView } from "../../../kit/LoadedView";
import { OverflowScaffold } from "../../../kit/OverflowScaffold";
import { PersonRow } from "../../../kit/people/PersonRow";
import { Toast } from "../../../kit/Toast";
import { relations } from "../../../link/Relations";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { type Blocked, loadBlacklist } from "./blacklistApi";

interface Model {
  list: Loaded<Blocked[]>;
  remove: Attempt<[uid: number]>;
}

export function open({ life }: Entry): Model {
  const list = new Loaded(life, loadBlacklist);
  const remove = new Attempt(async (uid: number) => {
    await relations.unblock(uid);
    Toast.show(R.string("blacklist_removed"), { position: "bottom" });
    await list.refresh();
  });
  return { list, remove };
}

export const View = ({ model: { list, remove } }: { model: Model }) => (
  <OverflowScaffold appBar={<BaseAppBar title={R.string("blacklist_screen_title")} />}>
    <LoadedView of={list} empty={R.string("blacklist_empty")}>
      {(people) => people.map((person) => <Row key={person.uid} person={person} remove={remove} />)}
    </LoadedView>
  </OverflowScaffold>
);

const Row = observer(function Row({ person, remove }: { person: Blocked; remove: Model["remove"] }) {
  const openProfile = () => getManager("personaldata").openImageScreen(person.uid);
  return (
    <PersonRow
      who={person}
      size={56}
      line={person.sign}
      end={
        <Button kind="line" size="small" onTap={() => remove.run(person.uid)}>
          {R.string("blacklist_remove")}
        </Button>
      }
      {...(hasManager("personaldata", "openImageScreen") && { onTap: openProfile })}
    />
  );
});

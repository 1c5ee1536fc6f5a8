/*
 * Shows the guards of one person as a list that can be pulled to reload, with a button for
 * becoming a guard oneself. `open` starts the query and ties it to the life of the page; View
 * draws its rows. Purchases and profiles are opened through managers, so this screen imports
 * neither of those features.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { GuardAvatar } from "../../kit/guard/GuardAvatar";
import { keepFresh } from "../../kit/loading/keepFresh";
import { Query } from "../../kit/loading/Query";
import { QueryView } from "../../kit/loading/QueryView";
import { BaseAppBar } from "../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../kit/page/OverflowScaffold";
import { PersonRow } from "../../kit/people/PersonRow";
import type { Entry } from "../../toolkit/PageStack";
import { VirtualList } from "../../toolkit/VirtualList";
import { type Guard, loadGuards } from "./guardApi";
import { R } from "./R";

export function open(entry: Entry<{ uid: number }>) {
  const { uid } = entry.args;
  // The signal goes on to the request, so that the query can abort it.
  const guards = new Query<Guard[]>(entry.life, (signal) => loadGuards(uid, signal));
  keepFresh(entry, guards.reload);
  return { uid, guards };
}

/** The guards of a person. */
export const View = observer(function UserDefendListScreen({ model: { uid, guards } }: { model: ReturnType<typeof open> }) {
  // The result is not awaited here: the list has no use for whether the purchase succeeded.
  const buy = () => getManager("main").openUserDefendBuyShowModalBottomSheet({ uid });
  // On the user's own page the condition is false, and spreading false adds no props, so the bar
  // gets neither the title nor the handler of the action.
  const bar = (
    <BaseAppBar
      title={R.string("sweet_guard")}
      {...(uid !== Session.uid && { actionTitle: R.string("open_or_renew"), onPressed: buy })}
    />
  );
  return (
    <OverflowScaffold appBar={bar}>
      <QueryView of={guards} empty={R.string("no_guards")} pulls>
        {(guards) => <VirtualList rows={guards} keyOf={keyOf} draw={drawRow} />}
      </QueryView>
    </OverflowScaffold>
  );
});

/** The same person may be a guard of several levels. */
const keyOf = ({ uid, level }: Guard) => `${uid} ${level}`;

/**
 * Stands outside the component, so the list gets the same function on each render. The two texts
 * are joined without a space: a former CP's line starts with "前任" and goes on with the time left.
 */
const drawRow = (guard: Guard) => (
  <PersonRow
    who={guard}
    size={58}
    face={<GuardAvatar icon={guard.icon} level={guard.level} size={50} />}
    line={(guard.isFormer ? R.string("former") : "") + R.string("time_left", guard.left)}
    onTap={() => getManager("personaldata").openImageScreen(guard.uid)}
  />
);

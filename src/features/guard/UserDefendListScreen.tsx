import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { GuardAvatar } from "../../kit/guard/GuardAvatar";
import { Loaded } from "../../kit/loading/Loaded";
import { LoadedView } from "../../kit/loading/LoadedView";
import { BaseAppBar } from "../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../kit/page/OverflowScaffold";
import { PersonRow } from "../../kit/people/PersonRow";
import type { Entry } from "../../toolkit/PageStack";
import { type Guard, loadGuards } from "./guardApi";
import { R } from "./R";

export const open = ({ args: { uid }, life }: Entry<{ uid: number }>) => ({
  uid,
  guards: new Loaded<Guard[]>(life, (signal) => loadGuards(uid, signal)),
});

/** Who guards somebody. */
export function View({ model: { uid, guards } }: { model: ReturnType<typeof open> }) {
  const buy = async () => {
    if (await getManager("main").openUserDefendBuyShowModalBottomSheet({ uid })) await guards.refresh();
  };
  const bar = (
    <BaseAppBar
      title={R.string("sweet_guard")}
      {...(uid !== Session.uid && { actionTitle: R.string("open_or_renew"), onPressed: buy })}
    />
  );
  return (
    <OverflowScaffold appBar={bar}>
      <LoadedView of={guards} empty={R.string("no_guards")} pulls>
        {(guards) => guards.map((guard, index) => <Row key={guard.uid} guard={guard} isFirst={index === 0} />)}
      </LoadedView>
    </OverflowScaffold>
  );
}

/** There is one CP: those below him were it before. */
const Row = ({ guard, isFirst }: { guard: Guard; isFirst: boolean }) => (
  <PersonRow
    who={guard}
    size={58}
    face={<GuardAvatar icon={guard.icon} level={guard.level} size={50} />}
    line={(guard.level === 1 && !isFirst ? R.string("former") : "") + R.string("time_left", guard.left)}
    onTap={() => getManager("personaldata").openImageScreen(guard.uid)}
  />
);

import { EndOfList } from "../../../kit/lists/EndOfList";
import { PagedList } from "../../../kit/lists/PagedList";
import { PagedView } from "../../../kit/lists/PagedView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import type { Stranger } from "../nearby/readStranger";
import { StrangerRow } from "../nearby/StrangerRow";
import { R } from "../R";
import { loadStrangers, type Wish } from "./strangersApi";

export const open = ({ args: { wish }, life }: Entry<{ wish: Wish }>) =>
  new PagedList<Stranger>(
    life,
    (page, signal) => loadStrangers(wish, page, signal),
    ({ uid }) => uid,
  );

const draw = (who: Stranger) => <StrangerRow who={who} />;

export const View = ({ model }: { model: PagedList<Stranger> }) => (
  <OverflowScaffold appBar={<BaseAppBar title={R.string("find_result")} />}>
    <PagedView of={model} draw={draw} empty={R.string("find_no_releated_data")} foot={<EndOfList />} />
  </OverflowScaffold>
);

/*
 * Lists the strangers that match a search, page by page. `open` builds the list from the criteria
 * in the entry's arguments, and the view draws its rows, a text for an empty result and the end of
 * the list.
 */
import { observer } from "mobx-react-lite";
import { EndOfList } from "../../../kit/lists/EndOfList";
import { PagedList } from "../../../kit/lists/PagedList";
import { PagedView } from "../../../kit/lists/PagedView";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import type { Stranger } from "../nearby/readStranger";
import { StrangerRow } from "../nearby/StrangerRow";
import { R } from "../R";
import { loadStrangers, type StrangerCriteria } from "./strangersApi";

export function open(entry: Entry<{ wish: StrangerCriteria }>) {
  // The criteria stay the same for the whole life of the entry; between calls just the page number
  // and the signal differ.
  const load = (page: number, signal: AbortSignal) => loadStrangers(entry.args.wish, page, signal);
  const people = new PagedList<Stranger>(entry.life, load, ({ uid }) => uid);
  // Needs the finished list, since `reload` is passed on as a plain function.
  keepFresh(entry, people.reload);
  return people;
}

const draw = (who: Stranger) => <StrangerRow who={who} />;

export const View = observer(function SearchResultScreen({ model }: { model: PagedList<Stranger> }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("find_result")} />}>
      <PagedView of={model} draw={draw} empty={R.string("find_no_releated_data")} foot={<EndOfList />} />
    </OverflowScaffold>
  );
});

import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { ErrorData } from "../../../kit/loading/ErrorData";
import type { PersonSummary } from "../../../kit/people/PersonRow";
import { VirtualList } from "../../../toolkit/VirtualList";
import { R } from "../R";
import css from "./PeopleList.module.css";
import type { SearchableMembers } from "./SearchableMembers";

interface Props<Row extends PersonSummary> {
  of: SearchableMembers<Row>;
  /** Renders a row. Define it outside the component, because it must be the same function each time. */
  draw(row: Row): ReactNode;
}

const keyOf = ({ uid }: PersonSummary) => uid;

/** A long list of members, with a field to find one. */
export const PeopleList = observer(function PeopleList<Row extends PersonSummary>({ of: people, draw }: Props<Row>) {
  const { canSearch, keyword, shown, search, prepare } = people;
  return (
    <>
      {canSearch && (
        <div className={css.search}>
          <input
            value={keyword}
            placeholder={R.string("find_member")}
            aria-label={R.string("find_member")}
            enterKeyHint="search"
            autoCapitalize="none"
            onFocus={prepare}
            onChange={({ target }) => search(target.value)}
          />
        </div>
      )}
      {shown.length ? (
        <VirtualList rows={shown} keyOf={keyOf} draw={draw} />
      ) : (
        <ErrorData message={R.string("nobody_found")} empty />
      )}
    </>
  );
});

import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { ErrorData } from "../../../kit/loading/ErrorData";
import type { Person } from "../../../kit/people/PersonRow";
import { LongList } from "../../../toolkit/LongList";
import { R } from "../R";
import type { People } from "./People";
import css from "./PeopleList.module.css";

interface Props<Row extends Person> {
  of: People<Row>;
  /** Keep it outside the component. */
  draw(row: Row): ReactNode;
}

const keyOf = ({ uid }: Person) => uid;

/** A thousand members, with a field to find one. */
export const PeopleList = observer(function PeopleList<Row extends Person>({ of: people, draw }: Props<Row>) {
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
        <LongList rows={shown} keyOf={keyOf} draw={draw} />
      ) : (
        <ErrorData message={R.string("nobody_found")} empty />
      )}
    </>
  );
});

import { observer } from "mobx-react-lite";
import { ErrorData } from "../../kit/loading/ErrorData";
import { QueryView } from "../../kit/loading/QueryView";
import { OverflowScaffold } from "../../kit/page/OverflowScaffold";
import type { Entry } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { R } from "./R";
import { SearchBar } from "./SearchBar";
import { SearchModel } from "./SearchModel";
import { CommunityRow, UserRow } from "./SearchResultItem";
import css from "./SearchScreen.module.css";

export const open = ({ life }: Entry<object>) => ({ search: new SearchModel(life) });

/** Finds people, families and groups by the id or a part of the name. */
export const View = observer(function SearchScreen({ model: { search } }: { model: ReturnType<typeof open> }) {
  const bar = (
    <div className={css.top}>
      <SearchBar text={search.text} onTextChange={search.setText} onEnter={search.tell} onCancel={() => stack.back()} />
    </div>
  );
  return (
    <OverflowScaffold appBar={bar}>
      {search.findings && (
        <QueryView of={search.findings}>
          {({ families, groups, people }) => (
            <>
              {families.length > 0 && <h2 className={css.heading}>{R.string("search_family")}</h2>}
              {families.map((family) => (
                <CommunityRow key={family.uid} of={family} onTap={search.visit} />
              ))}
              {groups.length > 0 && <h2 className={css.heading}>{R.string("search_group")}</h2>}
              {groups.map((group) => (
                <CommunityRow key={group.uid} of={group} onTap={search.visit} />
              ))}
              {people.length > 0 && <h2 className={css.heading}>{R.string("search_user")}</h2>}
              {people.map((person) => (
                <UserRow key={person.uid} who={person} rooms={search.rooms} />
              ))}
              {families.length + groups.length + people.length === 0 && <ErrorData message={R.string("search_nothing")} />}
            </>
          )}
        </QueryView>
      )}
    </OverflowScaffold>
  );
});

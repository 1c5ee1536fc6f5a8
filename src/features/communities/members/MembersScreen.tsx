/*
 * Draws the members of a family, or its banned people if `args.type` is `black`. The model owns
 * the query and decides what a tap opens; the view adds the title, the row layout and the message
 * for an empty list. Searching and scrolling are left to `PeopleList`.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { QueryView } from "../../../kit/loading/QueryView";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { PersonRow } from "../../../kit/people/PersonRow";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import type { ListedMember } from "../family/familyApi";
import { R } from "../R";
import { type MemberListArgs, MembersModel } from "./MembersModel";
import css from "./MembersScreen.module.css";
import { PeopleList } from "./PeopleList";

export const open = (entry: Entry<MemberListArgs>) => new MembersModel(entry);

export const View = observer(function MembersScreen({ model: { args, list, openPerson } }: { model: MembersModel }) {
  // Empty until there is a list or a sketch of it, and the title then has no count. With a total
  // of 12 and a maximum of 50 it ends in (12/50).
  const family = list.value;
  // The state keeps the first function for good, as `PeopleList` needs the same `draw` each time.
  // If the page was opened without `family`, no row is marked as the founder.
  const [draw] = useState(() => (row: ListedMember) => (
    <Row row={row} isFounder={row.uid === args.family?.founder.uid} onTap={() => openPerson(row.uid)} />
  ));
  const isBlack = args.type === "black";
  const title = isBlack ? (
    R.string("fleet_black_list")
  ) : (
    <>
      {R.string("fleet_member")}
      {family && <span className={css.count}>{`(${family.total}/${family.maxTotal})`}</span>}
    </>
  );
  // `people.rows` is the unfiltered list, so this message means that nobody is there at all. A
  // search without a match is answered inside `PeopleList`.
  return (
    <OverflowScaffold appBar={<BaseAppBar title={title} />}>
      <QueryView of={list}>
        {({ people }) =>
          people.rows.length ? (
            <PeopleList of={people} draw={draw} />
          ) : (
            <ErrorData message={R.string(isBlack ? "no_black_user" : "no_fleet_member")} onTap={list.refresh} empty />
          )
        }
      </QueryView>
    </OverflowScaffold>
  );
});

const Row = ({ row, isFounder, onTap }: { row: ListedMember; isFounder: boolean; onTap(): unknown }) => (
  <PersonRow
    who={row}
    badges={
      <>
        <TitleBadge title={row.title} />
        {isFounder && <em className={css.founder}>{R.string("fleet_founder")}</em>}
      </>
    }
    line={row.online ? R.string("fleet_online") : row.seen}
    end={<Picture src={R.imagePath("go.svg")} width={16} />}
    onTap={onTap}
  />
);

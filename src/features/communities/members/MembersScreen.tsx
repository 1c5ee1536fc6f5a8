import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { Loaded } from "../../../kit/loading/Loaded";
import { LoadedView } from "../../../kit/loading/LoadedView";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { PersonRow } from "../../../kit/people/PersonRow";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { type Family, type Listed, loadPeople } from "../family/familyApi";
import { R } from "../R";
import css from "./MembersScreen.module.css";
import { People } from "./People";
import { PeopleList } from "./PeopleList";

interface Args {
  groupId: number;
  type: "normal" | "black";
  /** The page that leads here shows its first members already. */
  family?: Family;
}

const sketchOf = ({ members, founder, total, maxTotal, standing }: Family) => {
  const listed = members.map((face) => ({
    ...face,
    title: face.uid === founder.uid ? founder.title : 0,
    online: false,
    seen: "",
    standing: "normal" as const,
  }));
  return { people: new People<Listed>(listed, total), isIn: standing === "normal", total, maxTotal };
};

/** A family's members, or those whom it has shut out. */
class MembersModel {
  readonly list;

  constructor(
    readonly args: Args,
    life: AbortSignal,
  ) {
    const { groupId, type, family } = args;
    const load = async (signal: AbortSignal) => {
      const { people, ...rest } = await loadPeople(groupId, type, signal);
      return { ...rest, people: new People(people) };
    };
    this.list = new Loaded(life, load, family && sketchOf(family), true);
  }

  /** Who belongs to the family sees how somebody stands there, others see his page. */
  openPerson = async (uid: number) => {
    const { groupId } = this.args;
    if (!this.list.value?.isIn) return getManager("personaldata").openImageScreen(uid);
    await stack.push("/fleetpersoninfo", { groupId, uid });
    await this.list.refresh();
  };

  draw = (row: Listed) => (
    <Row row={row} isFounder={row.uid === this.args.family?.founder.uid} onTap={() => this.openPerson(row.uid)} />
  );
}

export const open = ({ args, life }: Entry<Args>) => new MembersModel(args, life);

export const View = observer(function MembersScreen({ model: { args, list, draw } }: { model: MembersModel }) {
  const { total = 0, maxTotal = 0 } = list.value ?? {};
  const isBlack = args.type === "black";
  const title = isBlack ? (
    R.string("fleet_black_list")
  ) : (
    <>
      {R.string("fleet_member")}
      <span className={css.count}>{`(${total}/${maxTotal})`}</span>
    </>
  );
  return (
    <OverflowScaffold appBar={<BaseAppBar title={title} />}>
      <LoadedView of={list}>
        {({ people }) =>
          people.rows.length ? (
            <PeopleList of={people} draw={draw} />
          ) : (
            <ErrorData message={R.string(isBlack ? "no_black_user" : "no_fleet_member")} onTap={list.reload} empty />
          )
        }
      </LoadedView>
    </OverflowScaffold>
  );
});

const Row = ({ row, isFounder, onTap }: { row: Listed; isFounder: boolean; onTap(): unknown }) => (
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

import { getManager } from "../../../base/managers";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { type Family, type ListedMember, loadFamilyMembers } from "../family/familyApi";
import { SearchableMembers } from "./SearchableMembers";

export interface MemberListArgs {
  groupId: number;
  type: "normal" | "black";
  /** The page that leads here shows its first members already. */
  family?: Family;
}

/** Not every service tells how the first ones are called. */
const sketchOf = ({ members, founder, total, maxTotal, standing }: Family) => {
  if (!members[0]?.name) return undefined;
  const listed = members.map((face) => ({
    ...face,
    title: face.uid === founder.uid ? founder.title : 0,
    online: false,
    seen: "",
    standing: "normal" as const,
  }));
  return { people: new SearchableMembers<ListedMember>(listed, undefined, total), isIn: standing === "normal", total, maxTotal };
};

type Shown = NonNullable<ReturnType<typeof sketchOf>>;

/** A family's members, or those whom it has shut out. */
export class MembersModel {
  readonly args: MemberListArgs;
  readonly list: Query<Shown>;

  constructor(entry: Entry<MemberListArgs>) {
    const { args, life } = entry;
    this.args = args;
    const { groupId, type, family } = args;
    const load = async (signal: AbortSignal) => {
      const { people, ...rest } = await loadFamilyMembers(groupId, type, signal);
      return { ...rest, people: new SearchableMembers(people, this.list.value?.people) };
    };
    this.list = new Query(life, load, family && sketchOf(family), true);
    keepFresh(entry, this.list.reload);
  }

  /** Who belongs to the family sees how somebody stands there, others see his page. */
  openPerson = async (uid: number) => {
    const { groupId } = this.args;
    if (!this.list.value?.isIn) return getManager("personaldata").openImageScreen(uid);
    await stack.push("/fleetpersoninfo", { groupId, uid });
  };
}

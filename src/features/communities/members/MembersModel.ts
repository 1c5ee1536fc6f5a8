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
  /** The family as the previous page shows it, with its first members. */
  family?: Family;
}

/** The first members, shown while the list loads. Undefined if the service has not sent their names. */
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

/** The members of a family, or the people who are banned from it. */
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

  /** Opens a member's card for users who belong to the family, and his profile for others. */
  openPerson = async (uid: number) => {
    const { groupId } = this.args;
    if (!this.list.value?.isIn) return getManager("personaldata").openImageScreen(uid);
    await stack.push("/fleetpersoninfo", { groupId, uid });
  };
}

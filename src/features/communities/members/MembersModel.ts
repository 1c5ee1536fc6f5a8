import { getManager } from "../../../base/managers";
import { keepTrue } from "../../../kit/loading/keepTrue";
import { Loaded } from "../../../kit/loading/Loaded";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { type Family, type Listed, loadPeople } from "../family/familyApi";
import { People } from "./People";

export interface Listing {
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
  return { people: new People<Listed>(listed, undefined, total), isIn: standing === "normal", total, maxTotal };
};

type Shown = NonNullable<ReturnType<typeof sketchOf>>;

/** A family's members, or those whom it has shut out. */
export class MembersModel {
  readonly args: Listing;
  readonly list: Loaded<Shown>;

  constructor(entry: Entry<Listing>) {
    const { args, life } = entry;
    this.args = args;
    const { groupId, type, family } = args;
    const load = async (signal: AbortSignal) => {
      const { people, ...rest } = await loadPeople(groupId, type, signal);
      return { ...rest, people: new People(people, this.list.value?.people) };
    };
    this.list = new Loaded(life, load, family && sketchOf(family), true);
    keepTrue(entry, this.list.reload);
  }

  /** Who belongs to the family sees how somebody stands there, others see his page. */
  openPerson = async (uid: number) => {
    const { groupId } = this.args;
    if (!this.list.value?.isIn) return getManager("personaldata").openImageScreen(uid);
    await stack.push("/fleetpersoninfo", { groupId, uid });
  };
}

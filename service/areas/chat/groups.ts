import { kept } from "../../world/kept";

/** People who read the same messages. */
export interface Group {
  id: number;
  name: string;
  icon: string;
  owner: number;
  members: number[];
  /** Members who may only read. */
  muted: number[];
}

/** Ids from here on belong to families. */
const firstFamily = 900_000;

const all = kept<number, Group>("groups");

export const groups = {
  get: (id: number) => all.get(id),
  families: () => [...all.values()].filter(({ id }) => id >= firstFamily),
  of: (uid: number) => [...all.values()].filter(({ members }) => members.includes(uid)),
  /** Also changes one that there is already. */
  put(group: Pick<Group, "id" | "name" | "owner"> & Partial<Group>): Group {
    return all.add(group.id, { icon: "", members: [group.owner], muted: [], ...all.get(group.id), ...group });
  },
  join(id: number, uid: number) {
    const group = all.get(id);
    if (group && !group.members.includes(uid)) group.members.push(uid);
  },
  leave(id: number, uid: number) {
    const group = all.get(id);
    if (group) group.members = group.members.filter((member) => member !== uid);
  },
  end: (id: number) => all.delete(id),
};

import type { FamilyChat } from "./chat";
import { type Asks, flag, id, ids, maybe, number, one, type QuestionsOf, text } from "./questions";
import type { RoomType } from "./room";

/** How somebody stands to a family or a group. "quite": he has left it. */
export const standings = ["normal", "verify", "reject", "delete", "unmark", "quite", "black", "none"] as const;
export type Standing = (typeof standings)[number];

export interface Face {
  uid: number;
  name: string;
  icon: string;
}

type Flag = 0 | 1;

interface Flags {
  allow_manage: Flag;
  allow_invite: Flag;
  allow_search: Flag;
  /** Nothing uses it; it goes back as it came. */
  forbidden: Flag;
}

export interface Family extends Flags {
  id: number;
  name: string;
  /** Up to four signs: what is shown as the family's name. */
  prefix: string;
  icon: string;
  /** A cover that waits for its review. */
  tmp_icon: string;
  description: string;
  tag: number;
  tagValue: string;
  quiet: Flag;
  createor: number;
  admin: Face & { title: number };
  /** The first ones. */
  members: (Partial<Face> & Pick<Face, "uid" | "icon">)[];
  total: number;
  maxTotal: number;
  /** `uid` is the room's number. */
  room: { uid: number; name: string; icon: string; types: RoomType; boss_uid: number; online_num: number; real: number } | false;
}

export interface FamilyMember extends Face {
  title: number;
  /** 0 is online. */
  online_status: number;
  online_diff: string;
  state: Standing;
}

/** What stands between somebody and a family of his own; with "title_ok" nothing does, with "normal" he is in another's. */
export const fleetStarts = ["title_ok", "normal", "title_timeout", "no_title", "no_id"] as const;
export const friendStates = ["black", "normal", "already", "other"] as const;

/** A friend, and why he cannot be added: "already" is in another family. */
export interface FamilyFriend extends Face {
  title: number;
  sex: number;
  online: number;
  online_diff: string;
  state: (typeof friendStates)[number];
}

/** One member, as the asker may treat him. */
export interface MemberCard {
  name: string;
  icon: string;
  /** The asker may manage him. */
  isAdmin: boolean;
  /** The end of his mute, in seconds; 0 without one. */
  forbidden: number;
}

interface FamilyCard extends MemberCard {
  state: Standing;
  /** He is the founder. */
  isSuperAdmin: boolean;
}

interface GroupCard extends MemberCard {
  /** 3: on the blacklist. */
  deleted: number;
}

interface GroupInfo extends Flags {
  createor: number;
  group_id: number;
  name: string;
  tag: string;
  tags: { label: string; val: string }[];
  members: Face[];
}

export const questions = () => {
  const group = { groupId: number }; // out of a link it may be 0: the answer says that there is no such family
  const member = { ...group, uid: id };
  const friends = { ...group, uids: ids(1000) };
  const [name, prefix, icon, description] = [text(200), text(50), text(200), text(5000)];
  const flags = { allow_manage: maybe(flag), allow_invite: maybe(flag), allow_search: maybe(flag), forbidden: maybe(flag) };
  /** What is done with one member, in families as in groups. */
  const treatment = {
    /** In minutes; 0 gives him his word back. */
    forbidden: { ...member, duration: number },
    /** `deleted`: he may not come back. */
    remove: { ...group, uids: id, deleted: flag },
  };
  return {
    "fleet/start": { v: maybe(number) },
    "fleet/create": { name, prefix, icon },
    "fleet/info": group,
    /** What is not sent stays as it is. */
    "fleet/modify": {
      ...group,
      ...flags,
      quiet: maybe(flag),
      name: maybe(name),
      prefix: maybe(prefix),
      icon: maybe(icon),
      description: maybe(description),
    },
    /** `delRedPoint`: the asker looks at who wants to join. */
    "fleet/members": { ...group, type: one("normal", "black", "verify,reject"), delRedPoint: maybe(flag) },
    "fleet/config": group,
    "fleet/getFriends": group,
    /** `unmark` takes the wish back. */
    "fleet/request": { ...group, unmark: maybe(flag) },
    "fleet/verify": { ...member, ok: flag },
    "fleet/add": friends,
    "fleet/quit": group,
    "fleet/dismiss": group,
    "fleet/user": member,
    "fleet/forbidden": treatment.forbidden,
    "fleet/remove": treatment.remove,
    "fleet/back": member,
    "group/create": { ...friends, version: maybe(number) },
    "group/add": { ...friends, version: maybe(number) },
    "group/info": group,
    "group/modify": { ...group, ...flags, name: maybe(name), tag: maybe(text(50)) },
    "group/black": group,
    /** Without those who are in the group already. */
    "group/getFriends": { ...group, uid: maybe(number) },
    "group/quit": group,
    "group/user": member,
    "group/forbidden": treatment.forbidden,
    "group/remove": treatment.remove,
    "group/back": member,
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** What stands between the asker and a family of his own. */
    "fleet/start": { type: (typeof fleetStarts)[number]; groupId: number };
    /** The new family's number. */
    "fleet/create": number;
    "fleet/info": Family;
    "fleet/modify": Nothing;
    "fleet/members": FamilyMember[];
    "fleet/config": FamilyChat;
    "fleet/getFriends": FamilyFriend[];
    "fleet/request": Nothing;
    "fleet/verify": Nothing;
    "fleet/add": Nothing;
    "fleet/quit": Nothing;
    "fleet/dismiss": Nothing;
    "fleet/user": FamilyCard;
    "fleet/forbidden": { forbidden: number };
    "fleet/remove": Nothing;
    "fleet/back": Nothing;
    /** What its founder must prove first: 1 a phone number, 2 who he is. With 0 the group is there. */
    "group/create": { need_verify: number };
    "group/add": { need_verify: number };
    "group/info": GroupInfo;
    "group/modify": Nothing;
    "group/black": { members: Face[] };
    "group/getFriends": Face[];
    "group/quit": Nothing;
    "group/user": GroupCard;
    "group/forbidden": { forbidden: number };
    "group/remove": Nothing;
    "group/back": Nothing;
  }
  interface Beside {
    "fleet/info": { display: Standing };
    /** `in`: the asker is a member. */
    "fleet/members": { in: Flag; total: number; maxTotal: number };
  }
}

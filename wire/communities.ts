/** How somebody stands to a family or a group. "quite": he has left it. */
export type Standing = "normal" | "verify" | "reject" | "delete" | "unmark" | "quite" | "black" | "none";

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
  admin: Face & { title: number };
  /** The first ones. */
  members: Face[];
  total: number;
  maxTotal: number;
  /** `uid` is the room's number. */
  room: { uid: number; name: string; icon: string; types: string; boss_uid: number; online_num: number; real: number } | false;
}

export interface FamilyMember extends Face {
  title: number;
  /** 0 is online. */
  online_status: number;
  online_diff: string;
  state: Standing;
}

/** A friend, and why he cannot be added: "already" is in another family. */
export interface FamilyFriend extends Face {
  title: number;
  sex: number;
  online: number;
  online_diff: string;
  state: "black" | "normal" | "already" | "other";
}

/** One member, as the asker may treat him. */
export interface MemberCard {
  name: string;
  icon: string;
  state: Standing;
  /** 3: on the blacklist. */
  deleted: number;
  /** The asker may manage him; he is the founder. */
  isAdmin: boolean;
  isSuperAdmin: boolean;
  /** The end of his mute, in seconds; 0 without one. */
  forbidden: number;
}

interface GroupInfo extends Flags {
  createor: number;
  group_id: number;
  name: string;
  tag: string;
  tags: { label: string; val: string }[];
  members: Face[];
}

declare module "./replies" {
  interface Replies {
    /** What stands between the asker and a family of his own. */
    "fleet/start": { type: string; groupId: number };
    /** The new family's number. */
    "fleet/create": number;
    "fleet/info": Family;
    "fleet/modify": Nothing;
    "fleet/members": FamilyMember[];
    "fleet/getFriends": FamilyFriend[];
    "fleet/request": Nothing;
    "fleet/verify": Nothing;
    "fleet/add": Nothing;
    "fleet/quit": Nothing;
    "fleet/dismiss": Nothing;
    "fleet/user": MemberCard;
    "fleet/forbidden": { forbidden: number };
    "fleet/remove": Nothing;
    "fleet/back": Nothing;
    /** The new group's number, unless its founder must prove something first. */
    "group/create": { need_verify: number; groupId?: number };
    "group/add": { need_verify: number };
    "group/request": Nothing;
    "group/info": GroupInfo;
    "group/modify": Nothing;
    "group/black": { members: Face[] };
    "group/getFriends": Face[];
    "group/quit": Nothing;
    "group/user": MemberCard;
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

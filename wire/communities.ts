import type { FamilyChat } from "./chat";
import { enumOf, flag, id, ids, number, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";
import type { RoomType } from "./room";

/** A user's relation to a family or a group. "quite": has left it. */
export const membershipStates = ["normal", "verify", "reject", "delete", "unmark", "quite", "black", "none"] as const;
export type MembershipState = (typeof membershipStates)[number];

export interface MemberFace {
  uid: number;
  name: string;
  icon: string;
}

type Flag = 0 | 1;

interface Flags {
  allow_manage: Flag;
  allow_invite: Flag;
  allow_search: Flag;
  /** Unused. Clients send it back unchanged with the other flags. */
  forbidden: Flag;
}

export interface Family extends Flags {
  id: number;
  name: string;
  /** The family's short name, of up to four characters. */
  prefix: string;
  icon: string;
  /** A new cover that is still in review. */
  tmp_icon: string;
  description: string;
  tag: number;
  tagValue: string;
  quiet: Flag;
  createor: number;
  admin: MemberFace & { title: number };
  /** The first few members. */
  members: (Partial<MemberFace> & Pick<MemberFace, "uid" | "icon">)[];
  total: number;
  maxTotal: number;
  /** `uid` is the room's id. */
  room: { uid: number; name: string; icon: string; types: RoomType; boss_uid: number; online_num: number; real: number } | false;
}

export interface FamilyMember extends MemberFace {
  title: number;
  /** 0: online. */
  online_status: number;
  online_diff: string;
  state: MembershipState;
}

/** Whether the user can found a family, or why not. "title_ok" is yes, also for its founder. "normal": is a member of one. */
export const familyEligibilities = ["title_ok", "normal", "title_timeout", "no_title", "no_id"] as const;
export const friendStates = ["black", "normal", "already", "other"] as const;

/** A friend, and whether he can be added. "already": is in another family. */
export interface FamilyFriend extends MemberFace {
  title: number;
  sex: number;
  online: number;
  online_diff: string;
  state: (typeof friendStates)[number];
}

/** A member, with what the requesting user may do to him. */
export interface MemberCard {
  name: string;
  icon: string;
  /** The requesting user may manage him. */
  isAdmin: boolean;
  /** When the mute ends, in seconds; 0 if not muted. */
  forbidden: number;
}

interface FamilyCard extends MemberCard {
  state: MembershipState;
  /** This member is the founder. */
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
  members: MemberFace[];
}

export const questions = () => {
  const group = { groupId: number }; // may be 0 from a bad link: the response then says that there is no such family
  const member = { ...group, uid: id };
  const friends = { ...group, uids: ids(1000) };
  const [name, prefix, icon, description] = [text(200), text(50), text(200), text(5000)];
  const flags = {
    allow_manage: optionalField(flag),
    allow_invite: optionalField(flag),
    allow_search: optionalField(flag),
    forbidden: optionalField(flag),
  };
  /** The requests that mute or remove a member, the same in families and groups. */
  const treatment = {
    /** `duration`: in minutes. 0 ends the mute. */
    forbidden: { ...member, duration: number },
    /** `deleted`: the member may not join again. */
    remove: { ...group, uids: id, deleted: flag },
  };
  return {
    "fleet/start": { v: optionalField(number) },
    "fleet/create": { name, prefix, icon },
    "fleet/info": group,
    /** Fields that are not sent stay unchanged. */
    "fleet/modify": {
      ...group,
      ...flags,
      quiet: optionalField(flag),
      name: optionalField(name),
      prefix: optionalField(prefix),
      icon: optionalField(icon),
      description: optionalField(description),
    },
    /** `delRedPoint`: the user has opened the list, so its unread mark goes. */
    "fleet/members": { ...group, type: enumOf("normal", "black", "verify,reject"), delRedPoint: optionalField(flag) },
    "fleet/config": group,
    "fleet/getFriends": group,
    /** `unmark` withdraws the request to join. */
    "fleet/request": { ...group, unmark: optionalField(flag) },
    "fleet/verify": { ...member, ok: flag },
    "fleet/add": friends,
    "fleet/quit": group,
    "fleet/dismiss": group,
    "fleet/user": member,
    "fleet/forbidden": treatment.forbidden,
    "fleet/remove": treatment.remove,
    "fleet/back": member,
    "group/create": { ...friends, version: optionalField(number) },
    "group/add": { ...friends, version: optionalField(number) },
    "group/info": group,
    "group/modify": { ...group, ...flags, name: optionalField(name), tag: optionalField(text(50)) },
    "group/black": group,
    /** Leaves out friends who are already in the group. */
    "group/getFriends": { ...group, uid: optionalField(number) },
    "group/quit": group,
    "group/user": member,
    "group/forbidden": treatment.forbidden,
    "group/remove": treatment.remove,
    "group/back": member,
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "fleet/start": { type: (typeof familyEligibilities)[number]; groupId: number };
    /** The new family's id. */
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
    /** What the founder must verify first: 1 a phone number, 2 the identity. 0: the group is founded. */
    "group/create": { need_verify: number };
    "group/add": { need_verify: number };
    "group/info": GroupInfo;
    "group/modify": Nothing;
    "group/black": { members: MemberFace[] };
    "group/getFriends": MemberFace[];
    "group/quit": Nothing;
    "group/user": GroupCard;
    "group/forbidden": { forbidden: number };
    "group/remove": Nothing;
    "group/back": Nothing;
  }
  interface ReplyExtras {
    "fleet/info": { display: MembershipState };
    /** `in`: the requesting user is a member. */
    "fleet/members": { in: Flag; total: number; maxTotal: number };
  }
}

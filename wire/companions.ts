/** Somebody who can be ordered for a skill. */
export interface ListedCompanion {
  uid: number;
  icon: string;
  name: string;
  /** What the asker calls him. */
  _nick: string;
  sign: string;
  online: 0 | 1;
  /** How long ago he was here. */
  online_diff: string;
  city: string;
  /** The room that he is in, or 0. */
  in_room: number;
  /** The skill, its name, and his own record of it. */
  _cid: number;
  _name: string;
  _id: number;
  /** In cents, for one of this unit. */
  _price: number;
  price_unit: string;
  level: string;
  /** His voice, as `path:seconds`. */
  _audio: string;
}

declare module "./replies" {
  interface Replies {
    "home/list": ListedCompanion[];
    "room/enterrecommond": Nothing;
  }
  interface Beside {
    "home/list": { more: boolean };
  }
}

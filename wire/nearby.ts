import { type Asks, maybe, number, one, type QuestionsOf, text } from "./questions";

/** Somebody in a list of strangers, with the skill he offers or the game he wants to play. */
export interface NearbyPerson {
  uid: number;
  icon: string;
  name: string;
  sex: number;
  age: number;
  sign: string;
  online: 0 | 1;
  online_diff: string;
  /** How far away. */
  position: string;
  /** The room that he is in, or 0, and what it is for. */
  in_room: number;
  room_tag_new: string;
  _name: string;
  _pid: number;
  /** He wants to play it, and offers no skill. */
  _isinterest: 0 | 1;
  _audio: string;
  follow: 0 | 1;
}

/** Somebody whom a search found. Here `_name` is his own. */
interface FoundStranger extends Omit<NearbyPerson, "position"> {
  city: string;
  /** His skill, or what he likes of what was looked for. */
  tagName: string;
}

export const questions = () => {
  const sex = maybe(number); // 0 is anybody
  return {
    /** `cid`: interests in brackets, 0 for any. The last three are what `home/strangerswitch` lets choose. */
    "home/strangerlistnew": {
      page: maybe(number),
      pageSize: maybe(number),
      cid: maybe(text(1000)),
      cname: maybe(text(200)),
      city: maybe(one("city", "all")),
      cityCode: maybe(number),
      sex,
      agemin: maybe(number),
      agemax: maybe(number),
    },
    "home/nearby": { page: maybe(number), sex, cityCode: maybe(text(20)), longitude: number, latitude: number },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "home/strangerlistnew": FoundStranger[];
    /** One part. */
    "home/nearby": [{ data: NearbyPerson[] }];
  }
  interface Beside {
    "home/strangerlistnew": { more: boolean };
    "home/nearby": { more: boolean };
  }
}

import { enumOf, number, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

/** A user in a list of strangers, with a skill that he offers, or a game that he wants to play. */
export interface NearbyPerson {
  uid: number;
  icon: string;
  name: string;
  sex: number;
  age: number;
  sign: string;
  online: 0 | 1;
  online_diff: string;
  /** The distance, as text. */
  position: string;
  /** The room that the user is in, or 0, and the label of its kind. */
  in_room: number;
  room_tag_new: string;
  _name: string;
  _pid: number;
  /** 1: `_name` is a game that the user wants to play. 0: a skill that he offers. */
  _isinterest: 0 | 1;
  _audio: string;
  follow: 0 | 1;
}

/** A user found by a search. Here `_name` is his own name. */
interface FoundStranger extends Omit<NearbyPerson, "position"> {
  city: string;
  /** The person's skill, or the interest that matches the search. */
  tagName: string;
}

export const questions = () => {
  const sex = optionalField(number); // 0: any
  return {
    /** `cid`: interests as "[3, 5]", or 0 for any. The last three fields are filters of `home/strangerswitch`. */
    "home/strangerlistnew": {
      page: optionalField(number),
      pageSize: optionalField(number),
      cid: optionalField(text(1000)),
      cname: optionalField(text(200)),
      city: optionalField(enumOf("city", "all")),
      cityCode: optionalField(number),
      sex,
      agemin: optionalField(number),
      agemax: optionalField(number),
    },
    "home/nearby": { page: optionalField(number), sex, cityCode: optionalField(text(20)), longitude: number, latitude: number },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "home/strangerlistnew": FoundStranger[];
    /** Always a list with one entry. */
    "home/nearby": [{ data: NearbyPerson[] }];
  }
  interface ReplyExtras {
    "home/strangerlistnew": { more: boolean };
    "home/nearby": { more: boolean };
  }
}

/*
 * Turns an entry sent by the service into the person that a list row draws, and records in
 * `userRelations` whether the user follows that person.
 */
import type { NearbyPerson } from "../../../../wire/nearby";
import type { UnknownFields } from "../../../../wire/replies";
import type { ListedPerson } from "../../../base/managers";
import { readVoiceIntro } from "../../../base/media/readVoiceIntro";
import { toBool, toInt, toText } from "../../../base/read";
import { userRelations } from "../../../link/userRelations";
import { R } from "../R";

export interface Stranger extends ListedPerson {
  uid: number;
}

export function readStranger(item: UnknownFields<NearbyPerson & { _nick: string; city: string }>): Stranger | undefined {
  const uid = toInt(item.uid);
  // Leaves before the next line, so an entry without a usable uid doesn't touch the shared
  // relations.
  if (uid <= 0) return undefined;
  // Rows take this state from `userRelations`, so it must be set while reading. A missing `follow`
  // counts as not followed.
  userRelations.setFollowed(uid, toInt(item.follow) > 0);
  const presence = toInt(item.online) > 0 ? R.string("online") : toText(item.online_diff);
  // The city stands in only when there is no distance.
  const place = toText(item.position) || toText(item.city);
  const pid = toInt(item._pid);
  return {
    uid,
    name: toText(item._nick) || toText(item.name),
    icon: toText(item.icon),
    isMan: toInt(item.sex) === 1,
    age: toInt(item.age),
    sign: toText(item.sign),
    whereabouts: [presence, place].filter(Boolean).join("  "),
    inRoom: toInt(item.in_room),
    roomGame: toText(item.room_tag_new),
    skill: { pid, name: toText(item._name), isOffered: pid > 0 && !toBool(item._isinterest) },
    ...readVoiceIntro(item._audio),
  };
}

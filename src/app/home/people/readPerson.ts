import { readClip } from "../../../base/media/readClip";
import { Util } from "../../../base/phone/Util";
import { toBool, toInt, toText } from "../../../base/read";
import { R } from "./R";

/** What a card shows of somebody whom a list of people sent. */
export function readPerson(item: Record<string, unknown>) {
  const presence = toInt(item.online) > 0 ? R.string("online") : toText(item.online_diff);
  const place = toText(item.position) || toText(item.city);
  return {
    icon: toText(item.icon),
    name: toText(item._nick) || toText(item.name),
    age: toInt(item.age),
    isMan: toInt(item.sex) === 1,
    whereabouts: [presence, place].filter(Boolean).join("  "),
    sign: toText(item.sign),
    inRoom: toInt(item.in_room) > 0,
    tag: tagOf(item),
    ...readClip(item._audio),
  };
}

/** What somebody plays in his room, or wants to play. */
function tagOf(item: Record<string, unknown>): { label: string; game: string } | undefined {
  if (toInt(item.in_room) > 0) return { label: R.string("playing"), game: toText(item.room_tag_new) };
  const game = toText(item._name);
  if (!game || Util.unverifiedSkill(item._pid)) return undefined;
  const isOffered = toInt(item._pid) > 0 && !toBool(item._isinterest);
  return { label: R.string(isOffered ? "want_to_be_invited" : "want_to_play"), game };
}

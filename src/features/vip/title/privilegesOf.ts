/*
 * Builds the privileges shown for a title from a fixed table. Each row starts with the lowest
 * level that has the privilege; rows above the given level are dropped, and the others become an
 * image path and two texts.
 */
import { R } from "../R";

/**
 * `from` is a minimum, not an exact level: a level 3 title gets the rows from 1, 2 and 3.
 */
type Row = [from: number, icon: Parameters<typeof R.imagePath>[0], name: Text, text: Text];
type Text = Parameters<typeof R.string>[0];

/** The privileges of a title. `speed`: how many times faster the VIP level grows. */
export function privilegesOf({ level, speed }: { level: number; speed: number }) {
  // Both keys change together, so that the name and its description agree on whether a multiplier
  // is told.
  const faster: [Text, Text] = speed > 1 ? ["vip_acc_times", "vip_acc_timdes_desc"] : ["vip_acc", "vip_acc_desc"];
  const rows: Row[] = [
    [1, "title_global_badge.svg", "global_badge", "global_badge_desc"],
    [1, "title_vip_speed_up.svg", ...faster],
    [1, "title_special_room.svg", "special_room", "special_room_desc"],
    [1, "title_enter_welcome.svg", "enter_welcome", "enter_welcome_desc"],
    [1, "title_create_fleet.svg", "create_fleet", "create_fleet_desc"],
    [2, "title_invisible_in_rank.svg", "invisible_in_rank", "invisible_in_rank_desc"],
    [3, "title_global_notice.svg", "global_notice", "global_notice_desc"],
    [4, "title_anti_kick_out.svg", "anti_kick_out", "anti_kick_out_desc"],
    [4, "title_add_popularity.svg", "add_popularity", level >= 5 ? "add_popularity_1000" : "add_popularity_500"],
    [5, "title_enter_quitely.svg", "enter_quitely", "enter_quitely_desc"],
  ];
  // `speed` goes to `R.string` for each row, whichever text uses it.
  return rows
    .filter(([from]) => level >= from)
    .map(([, icon, name, text]) => ({ icon: R.imagePath(icon), name: R.string(name, speed), text: R.string(text, speed) }));
}

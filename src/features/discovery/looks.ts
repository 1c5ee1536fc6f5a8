import type { DiscoverySectionName } from "../../../wire/discovery";
import { R } from "./R";

/** The label and the picture of each row of the discovery tab. */
const looks = {
  manito: ["game_gods", "gamegod_room_icon"],
  joy: ["fun_room", "joy_room_icon"],
  black: ["group_room", "black_room_icon"],
  game: ["game_room", "game_room_icon"],
  nearby: ["nearby", "nearby_icon"],
  rank: ["rank_board", "rank_room_icon"],
  appearance: ["beautiful_people", "video_icon"],
  active: ["activity", "activity_icon"],
} as const satisfies Record<DiscoverySectionName, unknown>;

export const discoveryItemLabel = (name: DiscoverySectionName) => R.string(looks[name][0]);
export const discoveryItemPicture = (name: DiscoverySectionName) => R.imagePath(`${looks[name][1]}.png`);

/** Three portraits for a row that leads to rooms or companions; none for the other rows. */
export function rowPortraitsOf(name: DiscoverySectionName): string[] {
  if (name !== "manito" && name !== "joy" && name !== "black" && name !== "game") return [];
  return ([1, 2, 3] as const).map((place) => R.imagePath(`${looks[name][1]}_${place}.png`));
}

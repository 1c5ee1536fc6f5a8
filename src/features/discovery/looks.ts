import type { FoundName } from "../../../wire/discovery";
import { R } from "./R";

/** The name and the picture of each place. */
const looks = {
  manito: ["game_gods", "gamegod_room_icon"],
  joy: ["fun_room", "joy_room_icon"],
  black: ["group_room", "black_room_icon"],
  game: ["game_room", "game_room_icon"],
  nearby: ["nearby", "nearby_icon"],
  rank: ["rank_board", "rank_room_icon"],
  appearance: ["beautiful_people", "video_icon"],
  active: ["activity", "activity_icon"],
} as const satisfies Record<FoundName, unknown>;

export const discoveryItemLabel = (name: FoundName) => R.string(looks[name][0]);
export const discoveryItemPicture = (name: FoundName) => R.imagePath(`${looks[name][1]}.png`);

/** Pictures of people, for the places with rooms and companions. */
export function companyFacesOf(name: FoundName): string[] {
  if (name !== "manito" && name !== "joy" && name !== "black" && name !== "game") return [];
  return ([1, 2, 3] as const).map((place) => R.imagePath(`${looks[name][1]}_${place}.png`));
}

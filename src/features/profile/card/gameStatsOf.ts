import { toInt } from "../../../base/read";
import { R } from "../R";

export interface GameStat {
  value: number;
  /** The picture of a role in the game. */
  picture?: string;
  label?: string;
  unit?: string;
}

/** The figures of a person's record in a game. Empty for games that keep no record. */
export function gameStatsOf(game: string, record: Record<string, unknown>): GameStat[] {
  const of = (key: string) => toInt(record[key]);
  if (game === "under")
    return [
      { picture: R.imagePath("profile_game_role_populace.png"), value: of("populace") },
      { picture: R.imagePath("profile_game_role_under.png"), value: of("under") },
    ];
  if (game === "guess")
    return [
      { label: R.string("guess_painting_games"), value: of("total"), unit: R.string("game_frequency") },
      { label: R.string("praise"), value: of("thumbs_up"), unit: R.string("def_frequency") },
      { label: R.string("score"), value: of("score"), unit: R.string("def_point") },
    ];
  if (game === "wolf")
    return [
      { picture: R.imagePath("profile_game_role_wolf.png"), value: of("win") },
      { picture: R.imagePath("profile_game_role_good.png"), value: of("total") - of("win") },
    ];
  return [];
}

/*
 * Turns a loosely typed record into panels with a picture, a name and pairs of label and text.
 * Each panel is guarded by a test for its keys; a failed test leaves false in the list, which the
 * last filter drops.
 */
import { toInt } from "../../../base/read";
import { R } from "../R";

/** The games that the service has counted, each with its figures. A game with a missing figure is left out. */
export function gameRecordsOf(record: Record<string, unknown>) {
  const of = (key: string) => toInt(record[key]);
  // Only the presence of a key counts, so a figure of 0 still gets its panel.
  const has = (...keys: string[]) => keys.every((key) => key in record);
  const games = R.string("game_frequency");
  // Subtraction happens before the unit is joined on: total 10 and win 4 give 6 and then the unit.
  return [
    has("populace", "under") && {
      picture: R.imagePath("gameicon_under.png"),
      name: R.string("who_is_undercover"),
      figures: [
        [R.string("civilian_victory"), of("populace") + games],
        [R.string("undercover_victory"), of("under") + games],
      ],
    },
    has("total", "score", "thumbs_up") && {
      picture: R.imagePath("gameicon_guess.png"),
      name: R.string("you_draw_i_guess"),
      figures: [
        [R.string("games_count"), of("total") + games],
        [R.string("praise"), of("thumbs_up") + R.string("def_frequency")],
        [R.string("score"), R.string("few_points", of("score"))],
      ],
    },
    has("total", "win") && {
      picture: R.imagePath("gameicon_wolf.png"),
      name: R.string("werewolf_kill"),
      figures: [
        [R.string("werewolves_win"), of("win") + games],
        [R.string("villagers_win"), of("total") - of("win") + games],
      ],
    },
  ].filter((panel) => !!panel);
}

/*
 * Draws the end of a game as two cards, the winner's first. The open function passes on the result
 * that came with the entry, and View splits it into its sides, so nothing is read from the room
 * here.
 */
import { observer } from "mobx-react-lite";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { R } from "../R";
import { ResultFace } from "./ResultFace";
import type { GameResult, Side } from "./readResult";
import css from "./results.module.css";

export function open(entry: Entry<GameResult>) {
  entry.ground = "none";
  return entry.args;
}

export const View = observer(function DisplayUnderResult({ model: { winner, loser } }: { model: GameResult }) {
  return (
    <section
      className={css.sides}
      aria-label={R.string(winner.name === "under" ? "room_under_side_won" : "room_civilian_side_won")}
    >
      <SideCard side={winner} won />
      <SideCard side={loser} />
    </section>
  );
});

/**
 * Two independent facts shape a card: won chooses the header, its width of 58 or 38 and the
 * ribbon, while the side's name chooses the label before the word. So either side can fill either
 * card.
 */
const SideCard = ({ side: { name, word, players }, won = false }: { side: Side; won?: boolean }) => (
  <section className={css.side} data-won={won}>
    <span className={css.header}>
      <Picture
        src={R.imagePath(won ? "under_result_header_winner.png" : "under_result_header_loser.png")}
        width={won ? 58 : 38}
      />
    </span>
    <b className={css.ribbon}>{R.string(won ? "room_under_won" : "room_under_lost")}</b>
    <p className={css.word}>
      {R.string(name === "under" ? "room_under_words" : "room_civilian_words")}：{word}
    </p>
    <div className={css.players}>
      {players.map((player) => (
        <ResultFace key={player.position} player={player} size={55} label="room_num_of_player" />
      ))}
    </div>
  </section>
);

/*
 * Draws the result of a vote: the player who is out, if there is one, then a row for each player
 * who got votes, with the faces of his voters. The data was copied when the event arrived, so the
 * dialog does not follow later changes of the seats.
 */
import { observer } from "mobx-react-lite";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { R } from "../R";
import { ResultFace } from "./ResultFace";
import type { ResultPlayer, VoteResult } from "./readResult";
import css from "./results.module.css";

export function open(entry: Entry<VoteResult>) {
  entry.ground = "none";
  return entry.args;
}

/**
 * Positions count from 0 and labels from 1, so a player out on seat 1 is announced as number 2. He
 * also keeps his row among the votes.
 */
export const View = observer(function DisplayVoteResult({ model: { rows, out } }: { model: VoteResult }) {
  return (
    <section className={css.vote} aria-label={out ? R.string("room_who_is_out", out.position + 1) : R.string("room_vote_result")}>
      <span className={css.header}>
        <Picture src={R.imagePath("under_vote_header.png")} width={81} />
      </span>
      <div className={css.votes}>
        {out && <Out player={out} />}
        {rows.map(({ player, voters }) => (
          <div key={player.position} className={css.row}>
            <ResultFace player={player} size={55} label="room_num_of_player" />
            <div className={css.voters}>
              {voters.map((voter) => (
                <ResultFace key={voter.position} player={voter} size={30} label="room_some_num" />
              ))}
            </div>
          </div>
        ))}
      </div>
    </section>
  );
});

/**
 * A role and its "_loser" form share one name, since being out does not change the side. For
 * "none" there is no name, and Out leaves the text away.
 */
const roleNames = {
  none: undefined,
  populace: "room_civilian",
  populace_loser: "room_civilian",
  under: "room_under",
  under_loser: "room_under",
} as const;

/** The player who is out, and his role. */
const Out = ({ player }: { player: ResultPlayer }) => {
  const role = roleNames[player.role];
  return (
    <div className={css.out}>
      <ResultFace player={player} size={65} label="room_num_of_player" />
      {player.role !== "populace_loser" && (
        <span className={css.badge}>
          <Picture src={R.imagePath("under_vote_underrole.png")} width={41} />
        </span>
      )}
      {role && <strong>{R.string(role)}</strong>}
    </div>
  );
};

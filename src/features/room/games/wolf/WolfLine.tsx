/*
 * Renders one game message in the chat: a vote result as a table of who voted for whom, anything
 * else as a paragraph with the message's own text. The rows, the marked targets and the closing
 * sentence all derive from the same extra data.
 */
import { toObject } from "../../../../base/read";
import { Picture } from "../../../../kit/pictures/Picture";
import type { RoomMessage } from "../../session/RoomMessage";
import { R } from "./R";
import { readVoteTable } from "./readVoteTable";
import { voteOutcome } from "./voteOutcome";
import css from "./WolfLine.module.css";

/** The game's own messages in the chat. */
export function WolfLine({ message: { message, extra } }: { message: RoomMessage }) {
  // A vote result without data falls back to its text, so the code below can count on msgData.
  if (extra.subType !== "wolfVoteResult" || !extra.msgData)
    return (
      <p className={css.line} data-begins={extra.subType === "wolfStart"}>
        {message}
      </p>
    );
  const vote = toObject(extra.msgData);
  // Targets serve as React keys, so each needs a single row. A target of 0 or less shows the
  // discard text instead of a number.
  const { rows, out } = readVoteTable(vote);
  return (
    <div className={`${css.line} ${css.votes}`}>
      {R.string("room_vote_result")}：
      {rows.map(({ target, voters }) => (
        <span key={target} className={css.row} data-out={out.includes(target)}>
          {target > 0 ? <i>{target}</i> : R.string("discard")}
          <Picture
            src={R.imagePath("wolf/voter_item_forward_left.png")}
            width={14}
            color="same"
            alt={R.string("room_voters_are")}
          />
          {voters.map((voter) => (
            <i key={voter}>{voter}</i>
          ))}
        </span>
      ))}
      {voteOutcome(vote.voteResList, out)}
    </div>
  );
}

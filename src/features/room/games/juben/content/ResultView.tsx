/*
 * Shows the outcome and score of the vote, then each question with its options, marking the right
 * ones. `Votes` adds who chose an option by matching voter ids to the roles of the live script. It
 * is the only observer here, as the outcome is handed down by `QueryView` while the roles are read
 * from the game.
 */
import { observer } from "mobx-react-lite";
import { Session } from "../../../../../base/session/Session";
import type { Query } from "../../../../../kit/loading/Query";
import { QueryView } from "../../../../../kit/loading/QueryView";
import { Avatar } from "../../../../../kit/people/Avatar";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { JubenGame } from "../JubenGame";
import type { JubenVoteOutcome } from "../jubenApi";
import { outcomeText } from "../outcomeText";
import { R } from "../R";
import css from "./ResultView.module.css";
import { VoteQuestion } from "./VoteQuestion";

/**
 * Derived from the outcome, so it follows changes to the loaded data by itself.
 */
type Option = JubenVoteOutcome["questions"][number]["options"][number];

/** How all players voted, and what was right. */
export const ResultView = ({ game, outcome }: { game: JubenGame; outcome: Query<JubenVoteOutcome> }) => (
  <QueryView of={outcome}>
    {(shown) => (
      <>
        <h2 className={css.outcome} data-won={shown.isWon}>
          {R.string("juben_outcome", outcomeText(shown), shown.score)}
        </h2>
        {shown.questions.map(({ qid, text, options }, index) => (
          <VoteQuestion key={qid} text={`${index + 1}.${text}`}>
            {options.map((option) => (
              <li key={option.id} className={css.option} data-right={option.isRight}>
                {option.isRight && <span className={css.right}>{R.string("juben_right")}</span>}
                {option.text}
                <Votes game={game} option={option} />
              </li>
            ))}
          </VoteQuestion>
        ))}
      </>
    )}
  </QueryView>
);

/** The voters of an option. The user's own vote has its own icon. */
const Votes = observer(function Votes({ game, option: { voters } }: { game: JubenGame; option: Option }) {
  // Voters are given by role id and not by uid, so the icon and the owner of a vote both have to
  // be found through the script.
  const roleOf = (id: number) => game.script?.roles.findLast((role) => role.id === id);
  return (
    <span className={css.votes}>
      {voters.map((id) => {
        const role = roleOf(id);
        // A voter whose role is not in the script counts as somebody else: he gets an avatar
        // without an icon and is still part of the number of votes.
        const isOwn = role !== undefined && role.uid === Session.uid;
        return (
          <span key={id} className={css.voter} data-own={isOwn}>
            {isOwn ? <Picture src={R.imagePath("ic_vote_intro.svg")} width={16} /> : <Avatar icon={role?.icon} size={24} />}
          </span>
        );
      })}
      {R.string("juben_votes", voters.length)}
    </span>
  );
});

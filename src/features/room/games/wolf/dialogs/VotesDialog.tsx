import { observer } from "mobx-react-lite";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { R } from "../R";
import { Answers } from "./Answers";
import { Face } from "./Face";
import { keepTime, type Timed } from "./keepTime";
import type { VoteRow } from "./readVotes";
import { Note, Village } from "./Village";
import css from "./VotesDialog.module.css";

export interface Votes extends Timed {
  rows: VoteRow[];
  /** What came of it. */
  outcome: string;
}

export function open(entry: Entry<Votes>) {
  const close = () => entry.close();
  return { args: entry.args, close, whole: keepTime(entry, close) };
}

export const View = observer(function VotesDialog({ model: { args, close, whole } }: { model: ReturnType<typeof open> }) {
  return (
    <Village title={R.string("room_vote_result")} time={args} whole={whole} foot={<Answers sure={close} />}>
      <ul className={css.rows}>
        {args.rows.map(({ target, voters }) => (
          <li key={target?.uid ?? "none"}>
            {target ? <Face person={target} size={48} /> : <span className={css.none}>{R.string("discard")}</span>}
            <Picture
              src={R.imagePath("wolf/voter_item_forward_left.png")}
              width={22}
              color="text-2"
              alt={R.string("room_voters_are")}
            />
            <span className={css.voters}>
              {voters.map((voter) => (
                <Face key={voter.uid} person={voter} size={48} />
              ))}
            </span>
          </li>
        ))}
      </ul>
      {args.outcome && <Note>{args.outcome}</Note>}
    </Village>
  );
});

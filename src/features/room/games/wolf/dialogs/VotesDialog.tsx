import { observer } from "mobx-react-lite";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { R } from "../R";
import { DialogButtons } from "./DialogButtons";
import { PlayerFace } from "./PlayerFace";
import type { VoteRow } from "./readVotes";
import { type CountdownArgs, startDialogCountdown } from "./startDialogCountdown";
import { DialogNote, TimedDialogPage } from "./TimedDialogPage";
import css from "./VotesDialog.module.css";

export interface VotesDialogArgs extends CountdownArgs {
  rows: VoteRow[];
  outcome: string;
}

export function open(entry: Entry<VotesDialogArgs>) {
  const close = () => entry.close();
  return { args: entry.args, close, whole: startDialogCountdown(entry, close) };
}

export const View = observer(function VotesDialog({ model: { args, close, whole } }: { model: ReturnType<typeof open> }) {
  return (
    <TimedDialogPage title={R.string("room_vote_result")} time={args} whole={whole} foot={<DialogButtons sure={close} />}>
      <ul className={css.rows}>
        {args.rows.map(({ target, voters }) => (
          <li key={target?.uid ?? "none"}>
            {target ? <PlayerFace person={target} size={48} /> : <span className={css.none}>{R.string("discard")}</span>}
            <Picture
              src={R.imagePath("wolf/voter_item_forward_left.png")}
              width={22}
              color="text-2"
              alt={R.string("room_voters_are")}
            />
            <span className={css.voters}>
              {voters.map((voter) => (
                <PlayerFace key={voter.uid} person={voter} size={48} />
              ))}
            </span>
          </li>
        ))}
      </ul>
      {args.outcome && <DialogNote>{args.outcome}</DialogNote>}
    </TimedDialogPage>
  );
});

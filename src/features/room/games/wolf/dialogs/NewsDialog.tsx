import { observer } from "mobx-react-lite";
import { AsyncAction } from "../../../../../kit/loading/AsyncAction";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import type { PlayerSnapshot } from "../people";
import { R } from "../R";
import { DialogButtons } from "./DialogButtons";
import css from "./NewsDialog.module.css";
import { PlayerFace } from "./PlayerFace";
import { type CountdownArgs, startDialogCountdown } from "./startDialogCountdown";
import { DialogNote, TimedDialogPage } from "./TimedDialogPage";

export interface NewsDialogArgs extends CountdownArgs {
  title: string;
  people: PlayerSnapshot[];
  lines: string[];
  note?: string;
  /** Shows the two players against each other. */
  isDuel?: boolean;
  /** Adds a choice between yes and no. Called after a yes, and keeps the dialog open until it completes. */
  confirm?(): Promise<unknown>;
}

export function open(entry: Entry<NewsDialogArgs>) {
  const { args } = entry;
  const confirm = new AsyncAction(async () => {
    if (entry.ended) return; // ignores a tap while the dialog closes
    try {
      await args.confirm?.();
    } finally {
      entry.close();
    }
  });
  const close = () => confirm.busy || entry.close();
  return { args, confirm, close, whole: startDialogCountdown(entry, close) };
}

export const View = observer(function NewsDialog({ model }: { model: ReturnType<typeof open> }) {
  const { args, confirm, close, whole } = model;
  const { title, people, lines, note, isDuel } = args;
  return (
    <TimedDialogPage
      title={title}
      time={args}
      whole={whole}
      foot={<DialogButtons sure={confirm.run} busy={confirm.busy} giveUp={args.confirm && close} />}
    >
      <div className={css.panel}>
        {isDuel && people.length !== 2 && <Picture src={R.imagePath("wolf/pk.png")} width={44} />}
        {people.length > 0 && (
          <div className={css.people}>
            {people.flatMap((person, index) => [
              isDuel && index === 1 && people.length === 2 && <Picture key="duel" src={R.imagePath("wolf/pk.png")} width={44} />,
              <PlayerFace key={person.uid} person={person} />,
            ])}
          </div>
        )}
        {lines.map((line) => (
          <p key={line}>{line}</p>
        ))}
      </div>
      {note && <DialogNote>{note}</DialogNote>}
    </TimedDialogPage>
  );
});

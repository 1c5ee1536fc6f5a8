import { observer } from "mobx-react-lite";
import { Attempt } from "../../../../../kit/loading/Attempt";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import type { Person } from "../people";
import { R } from "../R";
import { Answers } from "./Answers";
import { Face } from "./Face";
import { keepTime, type Timed } from "./keepTime";
import css from "./NewsDialog.module.css";
import { Note, Village } from "./Village";

export interface News extends Timed {
  title: string;
  people: Person[];
  lines: string[];
  note?: string;
  /** They stand against each other. */
  isDuel?: boolean;
  /** Makes it a question, which closes once the yes has its answer. */
  confirm?(): Promise<unknown>;
}

export function open(entry: Entry<News>) {
  const { args } = entry;
  const confirm = new Attempt(async () => {
    if (entry.ended) return; // a tap on its way out
    try {
      await args.confirm?.();
    } finally {
      entry.close();
    }
  });
  const close = () => confirm.busy || entry.close();
  return { args, confirm, close, whole: keepTime(entry, close) };
}

export const View = observer(function NewsDialog({ model }: { model: ReturnType<typeof open> }) {
  const { args, confirm, close, whole } = model;
  const { title, people, lines, note, isDuel } = args;
  return (
    <Village
      title={title}
      time={args}
      whole={whole}
      foot={<Answers sure={confirm.run} busy={confirm.busy} giveUp={args.confirm && close} />}
    >
      <div className={css.panel}>
        {isDuel && people.length !== 2 && <Picture src={R.imagePath("wolf/pk.png")} width={44} />}
        {people.length > 0 && (
          <div className={css.people}>
            {people.flatMap((person, index) => [
              isDuel && index === 1 && people.length === 2 && <Picture key="duel" src={R.imagePath("wolf/pk.png")} width={44} />,
              <Face key={person.uid} person={person} />,
            ])}
          </div>
        )}
        {lines.map((line) => (
          <p key={line}>{line}</p>
        ))}
      </div>
      {note && <Note>{note}</Note>}
    </Village>
  );
});

/*
 * Shows two groups of players for a room. `open` creates the query with the entry's life, and
 * `View`, as an observer, redraws when the answer comes. Until there is a value both groups count
 * as empty, so one line of text stands in their place.
 */
import { observer } from "mobx-react-lite";
import { R as words } from "../../../../../base/R";
import { Query } from "../../../../../kit/loading/Query";
import { Avatar } from "../../../../../kit/people/Avatar";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { stack } from "../../../../../toolkit/stack";
import { loadPlayerWarnings } from "../jubenApi";
import { R } from "../R";
import css from "./NoticeDialog.module.css";

export function open(entry: Entry<{ rid: number }>) {
  const { args, life } = entry;
  entry.ground = "night";
  // Passing the signal on is what lets an abort reach the request itself.
  return { notice: new Query(life, (signal) => loadPlayerWarnings(args.rid, signal)) };
}

/**
 * `count` is optional because only the people in `out` have one. A count of 0 is still shown; only
 * a missing one hides the number.
 */
interface Player {
  name: string;
  icon: string;
  count?: number;
}

/** Lists who knows the script already, and who has left such games before their end. */
export const View = observer(function NoticeDialog({ model: { notice } }: { model: ReturnType<typeof open> }) {
  const { answer } = notice;
  const { history, out } = notice.value ?? { history: [], out: [] };
  // A failed load puts its own text here, so that it is not mistaken for an empty result.
  const nobody = answer.is === "failed" ? answer.text : R.string("juben_nobody");
  return (
    <section className={css.notice}>
      <header>
        <h2>{R.string("juben_notice")}</h2>
        <button type="button" aria-label={words.string("base_close")} onClick={() => stack.back()}>
          <Picture src={R.imagePath("ic_script_close.svg")} width={18} />
        </button>
      </header>
      {history.length > 0 && <People title={R.string("juben_history")} people={history} />}
      {out.length > 0 && <People title={R.string("juben_out")} people={out} />}
      {!history.length && !out.length && <p className={css.nobody}>{nobody}</p>}
    </section>
  );
});

/**
 * Counts are capped for display: 99 stays 99, while 100 becomes "99+". The index serves as the key
 * because players carry no id here and two may share a name.
 */
const People = ({ title, people }: { title: string; people: Player[] }) => (
  <>
    <h3>{title}</h3>
    <ul className={css.people}>
      {people.map(({ name, icon, count }, index) => (
        <li key={index}>
          <Avatar icon={icon} size={52} />
          <span>{name}</span>
          {count !== undefined && <b>{R.string("juben_out_times", count > 99 ? "99+" : count)}</b>}
        </li>
      ))}
    </ul>
  </>
);

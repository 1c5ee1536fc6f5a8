import { observer } from "mobx-react-lite";
import type { CSSProperties, ReactNode } from "react";
import { R } from "../R";
import type { Timed } from "./keepTime";
import css from "./Village.module.css";

const skies = { night: "wolf/village_night.png", day: "wolf/village_day.png", lost: "wolf/village_lost.png" } as const;

interface Props {
  /** Below the village, if it does not stand in the sky. */
  title?: string;
  /** What stands in the sky. */
  above: ReactNode;
  sky?: keyof typeof skies;
  children: ReactNode;
  /** Its buttons. */
  foot: ReactNode;
}

/** The page of all that the game asks and tells: the village above, people in the middle, what can be done below. */
export const Village = ({ title, above, sky = "night", children, foot }: Props) => (
  <section className={css.page}>
    <div className={css.sky} style={{ backgroundImage: `url("${R.imagePath(skies[sky])}")` }}>
      <div className={css.above}>{above}</div>
    </div>
    {title && <h1 className={css.title}>{title}</h1>}
    <div className={css.body}>{children}</div>
    <footer className={css.foot}>{foot}</footer>
  </section>
);

export const Note = ({ children }: { children: string }) => <p className={css.note}>{children}</p>;

/** A shade slides over it while the time runs out. `whole`: the seconds that there were. */
export const Moon = observer(function Moon({ of: { socket, end }, whole }: { of: Timed; whole: number }) {
  const left = socket.secondsUntil(end);
  return (
    <div className={css.moon} style={{ "--left": whole ? left / whole : 0 } as CSSProperties} role="timer">
      <span>{left}</span>
    </div>
  );
});

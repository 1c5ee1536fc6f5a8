import { observer } from "mobx-react-lite";
import type { CSSProperties, ReactNode } from "react";
import { bottomBarRef } from "../../../../../toolkit/bottomBar";
import { R } from "../R";
import type { CountdownArgs } from "./startDialogCountdown";
import css from "./TimedDialogPage.module.css";

interface Props {
  title: string;
  time: CountdownArgs;
  /** The whole time, in seconds. */
  whole: number;
  children: ReactNode;
  /** The buttons. */
  foot: ReactNode;
}

/** The page of timed dialogs: a picture of the village above, the content in the middle, the buttons below. */
export const TimedDialogPage = ({ title, time, whole, children, foot }: Props) => (
  <WolfDialogPage
    sky={time.isDay ? "wolf/village_day.png" : "wolf/village_night.png"}
    above={<Moon of={time} whole={whole} />}
    foot={foot}
  >
    <h1 className={css.title}>{title}</h1>
    <div className={css.body}>{children}</div>
  </WolfDialogPage>
);

interface SceneProps {
  sky: "wolf/village_day.png" | "wolf/village_night.png" | "wolf/village_lost.png";
  above: ReactNode;
  children: ReactNode;
  foot: ReactNode;
}

export const WolfDialogPage = ({ sky, above, children, foot }: SceneProps) => (
  <section className={css.page}>
    <div className={css.sky} style={{ backgroundImage: `url("${R.imagePath(sky)}")` }}>
      <div className={css.above}>{above}</div>
    </div>
    {children}
    <footer ref={bottomBarRef} className={css.foot}>
      {foot}
    </footer>
  </section>
);

export const DialogNote = ({ children }: { children: string }) => <p className={css.note}>{children}</p>;

/** The seconds left, on a moon that darkens while they run out. */
const Moon = observer(function Moon({ of: { socket, end }, whole }: { of: CountdownArgs; whole: number }) {
  const left = socket.secondsUntil(end);
  return (
    <div className={css.moon} style={{ "--left": whole ? left / whole : 0 } as CSSProperties} role="timer">
      <span>{left}</span>
    </div>
  );
});

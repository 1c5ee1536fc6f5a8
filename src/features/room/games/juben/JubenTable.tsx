/*
 * Opens the script game for a room and draws its page. `open` creates the `JubenGame`, whose
 * listeners live as long as the `life` signal, and `View` redraws from it whenever the script or
 * the content changes. `useSteps` supplies a side drawer while the script runs: its `edge` goes to
 * the content section as a ref, its `open` to the bar.
 */
import { runInAction } from "mobx";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { R as words } from "../../../../base/R";
import { SideDrawer } from "../../../../kit/page/SideDrawer";
import { CachedNetworkImage } from "../../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../../kit/pictures/Picture";
import { preloadScreen } from "../../../../toolkit/PageStack";
import { stack } from "../../../../toolkit/stack";
import { findRoomPages } from "../../page/findRoomPages";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { Bar } from "./Bar";
import { BotTranscript } from "./BotTranscript";
import { ContentView } from "./content/ContentView";
import { JubenGame } from "./JubenGame";
import css from "./JubenTable.module.css";
import { R } from "./R";
import { Seats } from "./Seats";
import { StepList } from "./StepList";

export function open(room: ChatRoomData, life: AbortSignal) {
  preloadScreen("/juben/clue"); // a clue must open right at the tap, without loading first
  return new JubenGame(room, life);
}

/** The cover above, then the seats, the running step and the bar. */
export const View = observer(function JubenTable({ model: game }: { model: JubenGame }) {
  // The content section is keyed by content kind and script, the same pair that makes `JubenGame`
  // replace its content. Going from `oneSearch` to `twoSearch` therefore keeps the mounted
  // section, while going from `twoSearch` to `meeting` mounts a new one.
  const { script, content } = game;
  const steps = useSteps(game);
  return (
    <div className={css.table} data-ground="night">
      {script && (
        <div className={css.cover}>
          <CachedNetworkImage imageUrl={script.cover} width="100%" height={230} />
        </div>
      )}
      <header className={css.header}>
        <button type="button" className={css.tool} aria-label={words.string("base_go_back")} onClick={() => stack.back()}>
          <Picture src={R.imagePath("back.svg")} />
        </button>
        <h1>{script?.name}</h1>
        <button
          type="button"
          className={css.tool}
          aria-label={R.string("juben_notice")}
          onClick={() => stack.push("/juben/notice", { rid: game.room.rid })}
        >
          <Picture src={R.imagePath("ic_navbar_warning.svg")} />
        </button>
      </header>
      <Seats game={game} />
      {script && script.said.length > 0 && <BotTranscript said={script.said} />}
      <section ref={steps?.edge} className={css.content} key={`${content?.kind} ${script?.jid}`} aria-label={script?.name}>
        {content && <ContentView game={game} content={content} />}
      </section>
      <Bar game={game} showSteps={steps?.open} />
    </div>
  );
});

/** The list of steps at the side of the page, while the script runs. */
function useSteps(game: JubenGame) {
  const [drawer, setDrawer] = useState<SideDrawer>();
  // Read during render so that the observer calling this hook tracks it; a read inside the effect
  // alone would not run the effect again at the start of the script.
  const { isRunning } = game;
  useEffect(() => {
    const [page] = findRoomPages();
    // Nothing needs clearing here, as the cleanup of the previous run has already dropped the old
    // drawer.
    if (!page || !isRunning) return;
    // `StepList` observes the game itself, so a refreshed script updates the list without a new
    // drawer.
    setDrawer(new SideDrawer(page, () => <StepList game={game} />, { width: 157, ground: "night" }));
    return () => {
      setDrawer(undefined);
      // The flag belongs to the page, so dropping the drawer from the state would not reset it.
      runInAction(() => void (page.ownsEdge = false));
    };
  }, [game, isRunning]);
  return drawer;
}

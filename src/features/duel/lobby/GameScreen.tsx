/*
 * Draws one GameLobby in two phases. While the lobby has no page, it shows a bar with a title and
 * close button, and under it, inside a QueryView over the joined query, the two player cards with
 * the status text and start button. Once a page is set, the board replaces all of this. The
 * components keep no state of their own: as observers they read the lobby while rendering, and
 * taps go back to it through leave, begin and mute.run.
 */
import { observer } from "mobx-react-lite";
import type { CSSProperties } from "react";
import { QueryView } from "../../../kit/loading/QueryView";
import { Picture } from "../../../kit/pictures/Picture";
import { bottomBarRef } from "../../../toolkit/bottomBar";
import type { Entry } from "../../../toolkit/PageStack";
import { GameBoard } from "../board/GameBoard";
import type { LobbyInvitation } from "../GameController";
import { R } from "../R";
import { GameLobby } from "./GameLobby";
import css from "./GameScreen.module.css";
import { PlayerCard } from "./PlayerCard";
import { isStartDisabled, statusText } from "./statusText";

export const open = (entry: Entry<LobbyInvitation>) => new GameLobby(entry);

/**
 * The cast is needed because CSSProperties has no custom properties such as --ground. As a module
 * constant, the same object serves each render.
 */
const ground = { "--ground": `url("${R.imagePath("ground.svg")}")` } as CSSProperties;

export const View = observer(function GameScreen({ model }: { model: GameLobby }) {
  const { page } = model;
  return (
    <main className={css.page} style={ground} data-ground="night" data-playing={page !== undefined}>
      {page ? (
        <GameBoard lobby={model} page={page} />
      ) : (
        <>
          <header className={css.bar}>
            <h1 data-notices>{model.joined.value?.name ?? model.entry.args.name}</h1>
            <button type="button" aria-label={R.string("base_close")} onClick={() => model.leave()}>
              <Picture src={R.imagePath("close.svg")} />
            </button>
          </header>
          <QueryView of={model.joined}>{() => <Meeting model={model} />}</QueryView>
        </>
      )}
    </main>
  );
});

/** The cards of both players. The one who wants to begin is lit. */
const Meeting = observer(function Meeting({ model }: { model: GameLobby }) {
  // Reading these fields during render is what makes the observer follow them. The partner's card
  // gets mic 0 until there is a partner, and PlayerCard then draws no microphone mark.
  const { status, me, to, partner, audio, mute, joined } = model;
  const { isActive } = model.entry.args;
  return (
    <div className={css.meeting}>
      <div className={css.place}>
        {to && <PlayerCard player={to} isLit={status === "awaited"} mic={partner ? audio.joinedState : 0} />}
      </div>
      <p className={css.status} role="status">
        {statusText(status, isActive, joined.value?.isCalling)}
      </p>
      <div className={css.place}>
        {me && <PlayerCard player={me} isLit={status === "begun"} mic={audio.currentState} onTap={mute.run} />}
      </div>
      <div ref={bottomBarRef} className={css.foot}>
        {status !== "seeking" && <StartButton model={model} />}
      </div>
    </div>
  );
});

/** Reacts even when it looks disabled: the paying player may pay before his partner has begun. */
const StartButton = observer(function StartButton({ model: { status, isJoining, begin, pay, entry } }: { model: GameLobby }) {
  // For isActive true, "met" gives data-disabled true and "awaited" gives false; for isActive
  // false it is the other way round. It is only a data attribute, so a click still reaches begin,
  // which is called without its model and therefore has to stay bound.
  const { isActive } = entry.args;
  return (
    <button
      type="button"
      className={css.start}
      data-disabled={isStartDisabled(status, isActive, isJoining)}
      aria-busy={pay.busy}
      onClick={() => begin()}
    >
      {isActive && <Picture src={R.imagePath("begin_package.svg")} width={24} />}
      {R.string("duel_start")}
    </button>
  );
});

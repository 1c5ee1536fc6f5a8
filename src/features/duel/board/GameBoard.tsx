import { observer } from "mobx-react-lite";
import { QueryView } from "../../../kit/loading/QueryView";
import { Picture } from "../../../kit/pictures/Picture";
import type { GameLobby } from "../lobby/GameLobby";
import { R } from "../R";
import css from "./GameBoard.module.css";
import type { GameBoardModel } from "./GameBoardModel";
import { GameFrame } from "./GameFrame";

/** The game with the app's controls over it. It can be closed while it loads, too. */
export const GameBoard = observer(function GameBoard({ lobby, page }: { lobby: GameLobby; page: GameBoardModel }) {
  const name = lobby.joined.value?.name ?? "";
  return (
    <div className={css.board}>
      {/* takes the focus after a start by keyboard, or else a second key press would close the game */}
      <h1 className={css.name}>{name}</h1>
      <QueryView of={page.view}>{(view) => <GameFrame view={view} title={name} />}</QueryView>
      <div className={css.tools}>
        <button type="button" aria-label={R.string("base_close")} onClick={() => lobby.leave()}>
          <Picture src={R.imagePath("close.svg")} />
        </button>
        {page.nextRid && (
          <button type="button" className={css.again} onClick={page.again.run}>
            <Picture src={R.imagePath("again.svg")} width={20} />
            {R.string("duel_again")}
          </button>
        )}
        <span className={css.notices} data-notices />
        <button type="button" className={css.gift} aria-label={R.string("duel_gift")} onClick={page.gift}>
          <Picture src={R.imagePath("ing_package.svg")} width={30} />
        </button>
      </div>
    </div>
  );
});

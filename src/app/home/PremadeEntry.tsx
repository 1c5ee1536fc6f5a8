/*
 * Draws one game as a button: a tap looks for players, and a long press does so after letting the
 * user choose again.
 */
import { Picture } from "../../kit/pictures/Picture";
import { longPressProps } from "../../toolkit/pressable";
import type { GameEntry } from "./homeApi";
import css from "./PremadeEntry.module.css";
import { R } from "./R";

interface Props {
  game: GameEntry;
  /**
   * Sets `aria-busy`, which tells assistive technology about the running search but does not block
   * taps.
   */
  busy: boolean;
  /** Finds players for the game. With `isModify` the user chooses again whom he looks for. */
  onMatch(category: string, isModify?: boolean): void;
}

/**
 * Keyed by the game's category; another category yields undefined as the picture's source.
 */
const icons: Record<string, string> = { 1: R.imagePath("ic_hpjy.webp"), 2: R.imagePath("ic_wzry.webp") };

export const PremadeEntry = ({ game: { category, name, players }, busy, onMatch }: Props) => (
  <button
    type="button"
    className={css.card}
    data-game={category}
    aria-busy={busy}
    onClick={() => onMatch(category)}
    {...longPressProps(() => onMatch(category, true))}
  >
    <Picture src={icons[category]} width={42} />
    <span className={css.name}>{name}</span>
    <span className={css.players}>{R.string("people_playing", players)}</span>
  </button>
);

/*
 * Draws two buttons that lead away from a search, and leaves it to the caller to act on the "game"
 * or "order" it is told.
 */
import css from "./PremadeTryOthersLayout.module.css";
import { R } from "./R";

interface Props {
  /**
   * Sets only `aria-busy`: taps still reach `onTap` meanwhile.
   */
  busy: boolean;
  onTap(what: "game" | "order"): void;
}

/** Offers what the user can play at once if no team is found. */
export const PremadeTryOthersLayout = ({ busy, onTap }: Props) => (
  <section className={css.others}>
    <h2>{R.string("cant_find_partner_try_these")}</h2>
    <button type="button" className={css.order} aria-busy={busy} onClick={() => onTap("order")}>
      <b>{R.string("premade_order_hall")}</b>
      {R.string("voice_game_manito_accompany_you")}
    </button>
    <button type="button" className={css.game} aria-busy={busy} onClick={() => onTap("game")}>
      <b>{R.string("premade_team_hall")}</b>
      {R.string("manito_premade_team")}
    </button>
  </section>
);

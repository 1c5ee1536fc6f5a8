/*
 * Draws one player of the lobby: avatar with microphone mark, name, chips and two percentages. It
 * holds no state, so the lobby screen decides through the props whether the card is lit, which
 * mark it has and whether the face can be tapped.
 */
import { NumText } from "../../../kit/marks/NumText";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { AgeChip } from "../../../kit/people/AgeChip";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import type { LobbyPlayer } from "../duelApi";
import { R } from "../R";
import type { MicState } from "./GameAudio";
import css from "./PlayerCard.module.css";

interface Props {
  player: LobbyPlayer;
  /** The player has begun. */
  isLit: boolean;
  /**
   * 0 draws no mark, 2 draws the one for "on", and another positive value draws the one for "off".
   */
  mic: MicState;
  /** Switches the microphone. Only on the user's own card. */
  onTap?(): void;
}

export function PlayerCard({ player, isLit, mic, onTap }: Props) {
  const { icon, name, sex, year, credit, title, complete, success } = player;
  // Built once, because the same face goes into a button or a plain div below.
  const face = (
    <>
      <Avatar icon={icon} size={96} />
      {mic > 0 && (
        <span className={css.mic} data-mic={mic}>
          <Picture src={R.imagePath(mic === 2 ? "mic_on.svg" : "mic_off.svg")} width={18} />
        </span>
      )}
    </>
  );
  // The presence of onTap alone makes the face a button, whose pressed state is true just for mic
  // 2. Without it the face is a div, so the partner's card offers no control to keyboard or screen
  // reader.
  return (
    <section className={css.card} data-lit={isLit} aria-label={name}>
      {onTap ? (
        <button
          type="button"
          className={css.face}
          aria-label={R.string("duel_microphone")}
          aria-pressed={mic === 2}
          onClick={onTap}
        >
          {face}
        </button>
      ) : (
        <div className={css.face}>{face}</div>
      )}
      <h2>{name}</h2>
      <p className={css.chips}>
        <AgeChip sex={sex} age={year} />
        <span className={css.credit} role="img" aria-label={R.string("duel_credit", credit)}>
          <Picture src={R.imagePath("credit.svg")} width={10} color="same" />
          {credit}
        </span>
        <TitleBadge title={title} />
      </p>
      <p className={css.rates}>
        <span>
          {R.string("duel_complete")} <NumText>{complete}%</NumText>
        </span>
        <span>
          {R.string("duel_success")} <NumText>{success}%</NumText>
        </span>
      </p>
    </section>
  );
}

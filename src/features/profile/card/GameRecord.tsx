import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./GameRecord.module.css";
import type { GameStat } from "./gameStatsOf";

/** The person's record in the game that the room plays. */
export const GameRecord = ({ figures, isTold }: { figures: GameStat[]; isTold: boolean }) => (
  <section className={css.record}>
    <h3>{R.string("game_record")}</h3>
    <ul data-told={isTold}>
      {figures.map(({ picture, label, value, unit }) => (
        <li key={label ?? picture}>
          {picture && <Picture src={picture} width={40} />}
          {label}
          {unit ? (
            <b>
              <NumText>{value}</NumText>
              <small>{unit}</small>
            </b>
          ) : (
            R.string("win_few_count", value)
          )}
        </li>
      ))}
    </ul>
  </section>
);

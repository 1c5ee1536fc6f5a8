/*
 * Draws each current flight as a picture at its own height and reports it as ended when its
 * animation is over, which frees its place for another emote.
 */
import { observer } from "mobx-react-lite";
import type { MagicFlights } from "./MagicFlights";
import css from "./magic.module.css";

export const MagicLayer = observer(function MagicLayer({ flights: { flying, end } }: { flights: MagicFlights }) {
  return (
    <div className={css.sky}>
      {flying.map((flight) => (
        <div key={flight.id} className={css.way} onAnimationEnd={() => end(flight)}>
          <img src={flight.url} alt="" style={{ top: `calc(${flight.height} * (100% - 100px))` }} />
        </div>
      ))}
    </div>
  );
});

import { R } from "../../base/R";
import css from "./Loading.module.css";

/** A progress ring in the middle of its place. `progress` goes from 0 to 1; without it the ring turns. */
export function Loading({ progress }: { progress?: number | undefined }) {
  return (
    <div
      className={css.place}
      role="progressbar"
      aria-label={R.string("base_loading")}
      aria-valuenow={progress && Math.round(progress * 100)}
    >
      <svg className={css.ring} viewBox="0 0 36 36" data-turns={progress === undefined} aria-hidden="true">
        <circle cx="18" cy="18" r="16.5" strokeOpacity="0.16" />
        <circle cx="18" cy="18" r="16.5" pathLength="1" strokeDasharray={`${progress ?? 0.7} 1`} />
      </svg>
    </div>
  );
}

import { getManager } from "../../../base/managers";
import { overlays } from "../../../toolkit/overlays";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import css from "./juveniles.module.css";

/** Covers the whole app until it restarts, for all accounts. The user leaves his room. */
export function blockApp(limit: "night" | "day") {
  const text = R.string(`juveniles_${limit}`);
  stack.popUntil("/");
  getManager("room").topLiveToolDestroy();
  stack.shut();
  overlays.show(
    "lock",
    <div className={css.block} role="alertdialog" aria-modal="true" aria-label={text}>
      <p>{text}</p>
    </div>,
  );
}

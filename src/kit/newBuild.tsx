import { R } from "../base/R";
import { layers } from "../toolkit/layers";
import css from "./newBuild.module.css";

let close = () => {};

/** A newer build of the app waits for a reload. */
export function offerNewBuild() {
  close();
  close = layers.show(
    "notice",
    <div className={css.offer} role="status">
      <span>{R.string("there_is_new_version")}</span>
      <button type="button" onClick={() => close()}>
        {R.string("this_later")}
      </button>
      <button type="button" onClick={() => location.reload()}>
        {R.string("update_now")}
      </button>
    </div>,
  );
}

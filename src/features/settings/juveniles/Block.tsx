import { eventCenter } from "../../../base/events";
import { getManager } from "../../../base/managers";
import { layers } from "../../../toolkit/layers";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import css from "./juveniles.module.css";

/** Covers the whole app. He is heard nowhere, nothing opens behind it, and only the end of his login takes it away. */
export function block(limit: "night" | "day") {
  const text = R.string(`juveniles_${limit}`);
  const cover = new AbortController();
  stack.popUntil("/");
  getManager("room").topLiveToolDestroy();
  stack.shut(cover.signal);
  layers.show(
    "lock",
    <div className={css.block} role="alertdialog" aria-modal="true" aria-label={text}>
      <p>{text}</p>
    </div>,
    cover.signal,
  );
  eventCenter.addListener("event.logout", () => cover.abort(), cover.signal);
}

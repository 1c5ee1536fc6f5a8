/*
 * Shows a fixed list of text lines under a title bar.
 */
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { R } from "../R";
import css from "./juveniles.module.css";

export const open = () => ({});

/**
 * The text of a line is also its key, so two equal lines would clash.
 */
export const View = () => (
  <OverflowScaffold appBar={<BaseAppBar title={R.string("juveniles_protect_plan")} />}>
    <div className={css.page}>
      {R.array("juveniles_plan").map((line) => (
        <p key={line}>{line}</p>
      ))}
    </div>
  </OverflowScaffold>
);

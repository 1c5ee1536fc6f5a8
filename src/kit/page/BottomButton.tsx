import type { ReactNode } from "react";
import { bottomBarRef } from "../../toolkit/bottomBar";
import { Button } from "../controls/Button";
import css from "./BottomButton.module.css";

interface Props {
  children: ReactNode;
  onTap(): unknown;
  kind?: "main" | "plain";
  busy?: boolean;
  disabled?: boolean;
}

/** The main action of a page, at its bottom: for `bottomNavigationBar`, or at the end of a tab. */
export const BottomButton = (props: Props) => (
  <div ref={bottomBarRef} className={css.foot} data-sends={props.busy}>
    <Button size="large" {...props} />
  </div>
);

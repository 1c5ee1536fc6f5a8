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

/** What a page is for, across its foot: its `bottomNavigationBar`, or the end of one of its tabs. */
export const BottomButton = (props: Props) => (
  <div ref={bottomBarRef} className={css.foot} data-sends={props.busy}>
    <Button size="large" {...props} />
  </div>
);

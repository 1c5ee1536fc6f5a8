import type { ComponentProps } from "react";
import { Button } from "../../kit/controls/Button";
import css from "./StepButton.module.css";

/** The button to the next step, as wide as the fields above it. */
export const StepButton = (props: ComponentProps<typeof Button>) => (
  <div className={css.place}>
    <Button size="large" {...props} />
  </div>
);

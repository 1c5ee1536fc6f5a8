import type { ReactNode } from "react";
import { BaseAppBar } from "../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../kit/page/OverflowScaffold";
import css from "./StepPage.module.css";

interface Props {
  title?: string;
  showBack?: boolean;
  actionTitle?: string;
  onPressed?: () => unknown;
  heading: string;
  /** A text under the heading. */
  note?: string | undefined;
  /** Whether the note is an error. */
  warns?: boolean;
  children: ReactNode;
  /** The button to the next step. It is in the same place on each page, whatever is above it. */
  action?: ReactNode;
  /** Stays at the bottom while the rest scrolls. */
  foot?: ReactNode;
}

/** A step of the login: its heading, and the place for the input. */
export const StepPage = ({ heading, note, warns, children, action, foot, ...bar }: Props) => (
  <OverflowScaffold appBar={<BaseAppBar {...bar} />} bottomNavigationBar={foot}>
    <div className={css.step}>
      <h2 className={css.heading}>{heading}</h2>
      <p className={css.note} data-warns={warns} role="status">
        {note}
      </p>
      {action ? <div className={css.answer}>{children}</div> : children}
      {action}
    </div>
  </OverflowScaffold>
);

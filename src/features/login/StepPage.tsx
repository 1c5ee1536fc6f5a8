import type { ReactNode } from "react";
import { BaseAppBar } from "../../kit/BaseAppBar";
import { OverflowScaffold } from "../../kit/OverflowScaffold";
import css from "./StepPage.module.css";

interface Props {
  title?: string;
  showBack?: boolean;
  actionTitle?: string;
  onPressed?: () => unknown;
  heading: string;
  /** Under the heading. */
  note?: string;
  /** The note says what went wrong. */
  warns?: boolean;
  children: ReactNode;
  /** Stays at the page's foot while the rest scrolls. */
  foot?: ReactNode;
}

/** One question of the way in: what is wanted, and the place for the answer. */
export const StepPage = ({ heading, note, warns, children, foot, ...bar }: Props) => (
  <OverflowScaffold appBar={<BaseAppBar {...bar} />} bottomNavigationBar={foot}>
    <div className={css.step}>
      <h2 className={css.heading}>{heading}</h2>
      {note !== undefined && (
        <p className={css.note} data-warns={warns} role="status">
          {note}
        </p>
      )}
      {children}
    </div>
  </OverflowScaffold>
);

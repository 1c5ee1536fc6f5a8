import type { ReactNode } from "react";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./RedHeader.module.css";

/** The flap of an envelope as the head of a page, with its seal on the edge. */
export const RedHeader = ({ title, children }: { title: string; children: ReactNode }) => (
  <div className={css.header}>
    <span className={css.flap}>
      <Picture src={R.imagePath("header.svg")} />
    </span>
    <BaseAppBar title={title} ground="clear" />
    <div className={css.seal}>{children}</div>
  </div>
);

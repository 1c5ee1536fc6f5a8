import type { ReactNode } from "react";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./EnvelopePageHeader.module.css";

interface Props {
  title: string;
  /** Whether the seal moves here from the opened card, while the rest fades in around it. */
  rises?: boolean;
  children: ReactNode;
}

/** The flap of an envelope as the head of a page, with the seal on its edge. Both scroll away with the page. */
export const EnvelopePageHeader = ({ title, rises, children }: Props) => (
  <div className={css.header} data-rises={rises}>
    <div className={css.bar}>
      <Flap />
      <BaseAppBar title={title} ground="clear" />
    </div>
    <div className={css.edge}>
      <Flap />
      <div className={css.seal}>{children}</div>
    </div>
  </div>
);

const Flap = () => (
  <span className={css.flap}>
    <Picture src={R.imagePath("header.svg")} />
  </span>
);

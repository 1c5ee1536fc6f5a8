import type { ReactNode } from "react";
import { trustedImageUrl } from "../../../../base/media/imageUrl";
import { CachedNetworkImage } from "../../../../kit/pictures/CachedNetworkImage";
import css from "./parts.module.css";

interface Props {
  icon: string;
  title: ReactNode;
  line: string;
  round?: boolean;
  /** A short text on the picture. */
  prefix?: string;
}

/** The head of an invitation: picture, name and a short text. */
export const CardHeader = ({ icon, title, line, round, prefix }: Props) => (
  <div className={css.head} data-round={round}>
    <span className={css.picture}>
      <CachedNetworkImage imageUrl={trustedImageUrl(icon, "!head150")} width={48} />
      {prefix && <span className={css.prefix}>{prefix}</span>}
    </span>
    <span className={css.words}>
      <b className={css.title}>{title}</b>
      <span className={css.line}>{line}</span>
    </span>
  </div>
);

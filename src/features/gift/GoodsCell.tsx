import type { ReactNode } from "react";
import { storageUrl } from "../../base/imageUrl";
import { CachedNetworkImage } from "../../kit/pictures/CachedNetworkImage";
import css from "./GoodsGrid.module.css";

interface Props {
  /** A path in the storage. */
  image: string;
  name: string;
  isNaming?: boolean;
  badge: string | undefined;
  isChosen: boolean;
  onTap(): void;
  /** The price. */
  children: ReactNode;
}

/** A gift, or something in the bag. */
export const GoodsCell = ({ image, name, isNaming = false, badge, isChosen, onTap, children }: Props) => (
  <li>
    <button type="button" aria-pressed={isChosen} onClick={onTap}>
      <CachedNetworkImage imageUrl={storageUrl(image)} width={52} fit="contain" />
      <span className={css.name} data-naming={isNaming}>
        {name}
      </span>
      <span className={css.price}>{children}</span>
      {badge && <span className={css.badge}>{badge}</span>}
    </button>
  </li>
);

export const countText = (count: number) => (count > 999 ? "999+" : `${count}`);

import { type ReactNode, useEffect, useRef } from "react";
import { storageUrl } from "../../base/media/imageUrl";
import { CachedNetworkImage } from "../../kit/pictures/CachedNetworkImage";
import css from "./GoodsGrid.module.css";

interface Props {
  /** A path in the storage. */
  image: string;
  name: string;
  isNaming?: boolean;
  badge: ReactNode;
  /** Lies over the picture's foot. */
  tag?: ReactNode;
  isChosen: boolean;
  onTap(): void;
  /** The price. */
  children: ReactNode;
}

/** A gift, or something in the bag. */
export function GoodsCell({ image, name, isNaming = false, badge, tag, isChosen, onTap, children }: Props) {
  const cell = useRef<HTMLLIElement>(null);
  useEffect(() => {
    if (isChosen) cell.current?.scrollIntoView({ block: "nearest", behavior: "smooth" }); // what it is good for may need room below
  }, [isChosen]);
  return (
    <li ref={cell}>
      <button type="button" aria-pressed={isChosen} onClick={onTap}>
        <CachedNetworkImage imageUrl={storageUrl(image)} width={tag ? 44 : 52} fit="contain" />
        {tag && <span className={css.tag}>{tag}</span>}
        <span className={css.name} data-naming={isNaming}>
          {name}
        </span>
        <span className={css.price}>{children}</span>
        {badge && <span className={css.badge}>{badge}</span>}
      </button>
    </li>
  );
}

export const countText = (count: number) => (count > 999 ? "999+" : `${count}`);

import type { MouseEvent, ReactNode } from "react";
import { storageUrl } from "../../base/media/imageUrl";
import { Session } from "../../base/session/Session";
import { motionLevel } from "../../toolkit/motionLevel";
import { FramedAvatar } from "../people/FramedAvatar";
import { CachedNetworkImage } from "../pictures/CachedNetworkImage";
import css from "./GoodsGrid.module.css";

interface Props {
  /** Path of the picture in the service's storage. */
  image: string;
  name: string;
  isNaming?: boolean;
  badge: ReactNode;
  /** A label over the lower edge of the picture. */
  tag?: ReactNode;
  isChosen: boolean;
  onTap(): void;
  /** The price, or how long the item lasts. */
  children: ReactNode;
}

/** Scrolls the list to show the whole cell. `scrollIntoView` would also swipe the sheet. */
function showWhole(cell: HTMLElement) {
  const list = cell.closest("ul");
  if (!list) return;
  const [own, whole] = [cell.getBoundingClientRect(), list.getBoundingClientRect()];
  const top = Math.min(0, own.top - whole.top) || Math.max(0, own.bottom - whole.bottom);
  list.scrollBy({ top, behavior: motionLevel() === "all" ? "smooth" : "instant" });
}

/** A gift, an item of the bag or one of the shop. An avatar frame is shown around the user's own avatar. */
export function GoodsCell({ image, name, isNaming = false, badge, tag, isChosen, onTap, children }: Props) {
  const tap = ({ currentTarget }: MouseEvent<HTMLElement>) => {
    onTap();
    requestAnimationFrame(() => showWhole(currentTarget));
  };
  return (
    <li>
      <button type="button" aria-pressed={isChosen} onClick={tap}>
        {image.startsWith("static/head/") ? (
          <span className={css.worn}>
            <FramedAvatar icon={Session.icon ?? ""} size={46} frame={image} />
          </span>
        ) : (
          <CachedNetworkImage imageUrl={storageUrl(image)} width={tag ? 44 : 52} fit="contain" />
        )}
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

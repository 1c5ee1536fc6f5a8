import { trustedImageUrl } from "../../../base/media/imageUrl";
import { Loading } from "../../../kit/loading/Loading";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { sharedElementProps } from "../../../toolkit/sharedElement";
import { R } from "../R";
import type { Photo, Skill } from "../skillApi";
import css from "./SkillCover.module.css";

/** Moves the title to its place in the bar, as far as the page is scrolled. */
export function foldCover(list: HTMLElement) {
  const cover = list.querySelector<HTMLElement>("[data-cover]");
  if (!cover) return;
  const way = -Number.parseFloat(getComputedStyle(cover).top); // the distance until only the bar is left
  const part = Math.min(1, Math.max(0, list.scrollTop / way)).toFixed(3);
  if (cover.style.getPropertyValue("--fold") !== part) cover.style.setProperty("--fold", part);
}

/** The first photo, up to the top of the screen. Pulling the page down stretches it. */
export function SkillCover({ skill: { photos, title, level }, onTap }: { skill: Skill; onTap(photo: Photo): void }) {
  const [first] = photos;
  return (
    <div className={css.cover} data-cover>
      <div className={css.picture} data-stretches>
        {first && (
          <CachedNetworkImage
            imageUrl={trustedImageUrl(first.image, "!skill750")}
            width="100%"
            height="100%"
            placeholder={<Loading />}
          />
        )}
      </div>
      {first && (
        <button
          type="button"
          className={css.whole}
          aria-label={R.string(first.isVideo ? "look_video" : "look_photo")}
          onClick={() => onTap(first)}
          {...sharedElementProps(first.large)}
        />
      )}
      <h1 className={css.title}>
        {title}
        {level && <small>{level}</small>}
      </h1>
    </div>
  );
}

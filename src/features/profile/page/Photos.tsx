import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { uidToString } from "../../../base/words/figures";
import { NumText } from "../../../kit/marks/NumText";
import { CachedImageManager } from "../../../kit/pictures/CachedImageManager";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import { motionLevel } from "../../../toolkit/motionLevel";
import { useScrollEnd } from "../../../toolkit/useScrollEnd";
import type { Profile } from "../profileApi";
import { R } from "../R";
import css from "./Photos.module.css";
import type { ProfilePageModel } from "./ProfilePageModel";

/** The person's photos, or his profile picture if he has none. */
export const Photos = observer(function Photos({ profile, model }: { profile: Profile; model: ProfilePageModel }) {
  const row = useRef<HTMLDivElement>(null);
  const { index, selectPage, stop } = model.photos;
  const photos = profile.photos.length ? profile.photos : [profile.icon];

  useEffect(() => {
    const { clientWidth = 0, scrollLeft = 0 } = row.current ?? {};
    const left = index * clientWidth;
    if (Math.abs(left - scrollLeft) >= clientWidth / 2)
      row.current?.scrollTo({ left, behavior: motionLevel() === "all" ? "smooth" : "instant" });
  }, [index]);
  const onScroll = useScrollEnd(() => row.current && selectPage(Math.round(row.current.scrollLeft / row.current.clientWidth)));

  const [only = ""] = photos.length === 1 ? photos : [];
  return (
    <div className={css.photos}>
      <div ref={row} className={css.row} onPointerDown={stop} onScroll={onScroll}>
        {/* keyed by index, so that the picture that is shown first stays until the photo is loaded */}
        {photos.map((photo, at) => (
          <CachedNetworkImage key={at} imageUrl={trustedImageUrl(photo, "!cover750")} width="100%" height="100%" />
        ))}
      </div>
      {only && <Small url={trustedImageUrl(only, "!cover750")} />}
      <div className={css.id}>
        <Picture src={R.imagePath("id_white.svg")} width={20} />
        <NumText>{uidToString(model.uid)}</NumText>
      </div>
      {photos.length > 1 && (
        <div className={css.dots}>
          {photos.map((_, at) => (
            <i key={at} data-now={at === index} />
          ))}
        </div>
      )}
    </div>
  );
});

/** The width or height in pixels that a picture needs to fill the page. */
const least = 200;

/** Covers a single small photo with a copy in its original size. */
const Small = observer(function Small({ url }: { url: string }) {
  const { state, image } = CachedImageManager.instance.find(url);
  if (state !== "complete" || !image || Math.max(image.naturalWidth, image.naturalHeight) >= least) return null;
  return (
    <div className={css.small}>
      <img src={url} alt="" />
    </div>
  );
});

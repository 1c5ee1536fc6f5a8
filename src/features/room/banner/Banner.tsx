import { observer } from "mobx-react-lite";
import { imageUrl } from "../../../base/media/imageUrl";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import type { ChatRoomData } from "../session/ChatRoomData";
import css from "./Banner.module.css";
import { BannerModel, openBanner } from "./BannerModel";

export const open = (_: ChatRoomData, life: AbortSignal) => new BannerModel(life);

export const View = observer(function Banner({ model: { banners, at } }: { model: BannerModel }) {
  if (!banners.length) return null;
  return (
    <div className={css.banner}>
      <ul style={{ translate: `${at * -70}px` }}>
        {banners.map((banner, index) => (
          <li key={index} inert={index !== at}>
            <button type="button" aria-label={banner.title} onClick={() => openBanner(banner)}>
              <CachedNetworkImage imageUrl={imageUrl(banner.image)} width={70} fit="contain" />
            </button>
          </li>
        ))}
      </ul>
    </div>
  );
});

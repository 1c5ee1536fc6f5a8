import { observer } from "mobx-react-lite";
import { imageUrl } from "../../../base/media/imageUrl";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import type { ChatRoomData } from "../session/ChatRoomData";
import css from "./Banner.module.css";
import { BannerModel, openBanner } from "./BannerModel";

export const open = (room: ChatRoomData, life: AbortSignal) => ({ room, shown: new BannerModel(life) });

/** A game that fills the page needs all of it. */
export const View = observer(function Banner({ model: { room, shown } }: { model: ReturnType<typeof open> }) {
  const { banners, at } = shown;
  if (!banners.length || room.game?.fillsPage) return null;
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

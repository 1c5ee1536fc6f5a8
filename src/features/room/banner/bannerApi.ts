import { bannerTypes } from "../../../../wire/ownRooms";
import { oneOf, toInt, toItems, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import { Session } from "../../../base/session/Session";

export const loadBanners = async (signal: AbortSignal) =>
  toItems(
    await ask("room/banner/", { query: { sex: Session.sex, role: Session.getInt("role") }, signal }),
    ({ image, url, type, title, data, duration }) => ({
      image: toText(image),
      url: toText(url),
      type: oneOf(bannerTypes, type),
      title: toText(title),
      data: toText(data),
      /** In seconds. */
      duration: toInt(duration, 3),
    }),
  );
export type BannerConfig = Awaited<ReturnType<typeof loadBanners>>[number];

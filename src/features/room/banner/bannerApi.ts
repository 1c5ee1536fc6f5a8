import { ask } from "../../../base/ask";
import { toInt, toItems, toText } from "../../../base/read";
import { Session } from "../../../base/Session";

export const loadBanners = async (signal: AbortSignal) =>
  toItems(
    await ask("room/banner/", { query: { sex: Session.sex, role: Session.getInt("role") }, signal }),
    ({ image, url, type, title, data, duration }) => ({
      image: toText(image),
      url: toText(url),
      type: toText(type),
      title: toText(title),
      data: toText(data),
      /** In seconds. */
      duration: toInt(duration, 3),
    }),
  );
export type BannerConfig = Awaited<ReturnType<typeof loadBanners>>[number];

import { activityTypes, type HomeActivity } from "../../../../wire/home";
import { oneOf, toInt, toItems, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

export interface BannerItem {
  id: number;
  title: string;
  icon: string;
  url: string;
  /** "app": a page of this app, "web": a web page. */
  type: HomeActivity["type"] | undefined;
  dateline: number;
}

export const loadHomeBanners = async (signal: AbortSignal): Promise<BannerItem[]> =>
  toItems(await ask("home/banner", { signal }), ({ id, title, icon, url, type, dateline }) => ({
    id: toInt(id),
    title: toText(title),
    icon: toText(icon),
    url: toText(url),
    type: oneOf(activityTypes, type),
    dateline: toInt(dateline),
  }));

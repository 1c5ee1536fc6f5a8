import { makeAutoObservable, observableRef, runInAction, when } from "mobx";
import { Util } from "../../../base/phone/Util";
import { fromJson, toObject, toText } from "../../../base/read";
import { md5 } from "../../../base/requests/md5";
import { Session } from "../../../base/session/Session";
import { isWebAddress, WebviewScreen } from "../../../kit/web/openWeb";
import { parseInAppLink } from "../../../kit/web/parseInAppLink";
import { sleep } from "../../../toolkit/timers";
import { type BannerConfig, loadBanners } from "./bannerApi";

/** The service's banners at the edge of a room, shown one after the other. The last one stays. */
export class BannerModel {
  banners: BannerConfig[] = [];
  at = 0;

  constructor(life: AbortSignal) {
    makeAutoObservable(this, { banners: observableRef }, { autoBind: true });
    const load = () => this.#play(life).catch((error) => life.aborted || console.warn("No banners", error));
    when(() => !Util.isVerify, load, { signal: life });
  }

  async #play(life: AbortSignal) {
    const banners = await loadBanners(life);
    life.throwIfAborted();
    runInAction(() => (this.banners = banners));
    while (this.at < banners.length - 1) {
      const before = banners[Math.max(0, this.at - 1)]; // each stays for the duration of the one before, the first for its own
      await sleep((before?.duration ?? 3) * 1000, life);
      runInAction(() => this.at++);
    }
  }
}

export function openBanner({ type, url, title, data }: BannerConfig) {
  if (type === "app") return parseInAppLink(url)?.();
  if (type !== "web" || !isWebAddress(url)) return;
  const more = fromJson(data);
  const isMap = typeof more === "object" && more !== null && !Array.isArray(more);
  const named = isMap ? toText(toObject(more).title, Util.appName) : title;
  const link = `${url}${url.includes("?") ? "&" : "?"}uid=${md5(`${Session.uid}`)}`;
  return WebviewScreen.show({ url: link, title: named });
}

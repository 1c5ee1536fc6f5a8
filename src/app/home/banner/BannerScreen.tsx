import { observer } from "mobx-react-lite";
import { eventCenter } from "../../../base/events";
import { imageUrl } from "../../../base/media/imageUrl";
import { System } from "../../../base/phone/System";
import { reportEvent } from "../../../base/reports/reports";
import { Session } from "../../../base/session/Session";
import { Query } from "../../../kit/loading/Query";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { openAppPage, WebviewScreen } from "../../../kit/web/openWeb";
import { parseInAppLink } from "../../../kit/web/parseInAppLink";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import css from "./BannerScreen.module.css";
import { type BannerItem, loadHomeBanners } from "./bannerApi";

declare module "../../../base/events" {
  interface EventMap {
    /** The user has opened a newer activity than any before. */
    "Banner.Hot": undefined;
  }
}

export const open = (entry: Entry<object>) => new Query(entry.life, loadHomeBanners);

/** The list of the app's current activities. */
export const View = observer(function BannerScreen({ model }: { model: Query<BannerItem[]> }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("home_activity")} />}>
      <QueryView of={model} empty={R.string("no_activities")}>
        {(items) => (
          <ul className={css.list}>
            {items.map((item) => (
              <li key={item.id}>
                <button type="button" aria-label={item.title} onClick={() => openHomeBanner(item)}>
                  <CachedNetworkImage imageUrl={imageUrl(item.icon, "!cover750")} width="100%" height="100%" fit="fill" />
                </button>
              </li>
            ))}
          </ul>
        )}
      </QueryView>
    </OverflowScaffold>
  );
});

function openHomeBanner({ id, title, type, url, dateline }: BannerItem) {
  if (dateline > Session.getInt("banner.point")) {
    Session.setValue("banner.point", `${dateline}`);
    eventCenter.emit("Banner.Hot");
  }
  if (type === "app" && url.startsWith("/") && !openAppPage(new URL(url, System.domain).href)) parseInAppLink(url.slice(1))?.();
  if (type === "web") WebviewScreen.show({ url, title });
  reportEvent("index", { iblk: "banner", inum: id, iid: id });
}

/*
 * Shows the home tab from its HomeModel: a header with a search button, then an error, a loading
 * sign or the list. `Held` wraps that part and tells `TeamRooms` when cards must keep their
 * places. `Content` puts the games and the banner above the room grid and decides, from what the
 * service has said about store review, what is visible and what a tap on a card does.
 */
import { observer } from "mobx-react-lite";
import { type ReactNode, type TouchEvent, useLayoutEffect, useRef } from "react";
import { getManager } from "../../base/managers";
import { imageUrl } from "../../base/media/imageUrl";
import { Util } from "../../base/phone/Util";
import { ErrorData } from "../../kit/loading/ErrorData";
import { Loading } from "../../kit/loading/Loading";
import type { SectionArgs } from "../../kit/page/LazySection";
import { TabHeader } from "../../kit/page/TabHeader";
import { CachedNetworkImage } from "../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../kit/pictures/Picture";
import { PullToRefresh } from "../../toolkit/PullToRefresh";
import { HomeModel } from "./HomeModel";
import css from "./HomeScreen.module.css";
import { PremadeEntry } from "./PremadeEntry";
import { R } from "./R";
import { RoomGrid } from "./RoomGrid";

export const open = (life: AbortSignal, tabs: SectionArgs["home"]) => new HomeModel(life, tabs);

export const View = observer(function HomeScreen({ model }: { model: HomeModel }) {
  // `retry` can be passed on without its model because the model binds its methods; the same goes
  // for `rooms.hold`.
  const { problem, rooms, retry } = model;
  // Undefined rooms mean that no response has come yet; an empty list goes to `Content`, which has
  // its own message for it.
  const content = rooms.shown ? <Content model={model} /> : <Loading />;
  return (
    <div className={css.tab}>
      <TabHeader>
        <h1>{R.string("home_title")}</h1>
        <SearchButton />
      </TabHeader>
      <Held by={rooms.hold}>{problem ? <ErrorData message={problem} onTap={retry} /> : content}</Held>
    </div>
  );
});

/** Reports whether a finger touches the list or the user has scrolled away from its top. */
function Held({ by, children }: { by(isHeld: boolean): void; children: ReactNode }) {
  // A ref instead of state, as touching and scrolling need not render anything.
  const reader = useRef({ fingers: 0, top: 0 });
  // Each event knows one of the two facts, so it is merged into the other. If the last finger
  // lifts at a scroll offset of 120, the list stays held; it is released once the offset is 0 as
  // well.
  const note = (news: Partial<typeof reader.current>) => {
    const { fingers, top } = Object.assign(reader.current, news);
    by(fingers > 0 || top > 0);
  };
  // `touches` lists the fingers still down, so lifting one of two gives 1 and keeps the hold.
  const touch = ({ touches }: TouchEvent) => note({ fingers: touches.length });
  return (
    <div
      className={css.body}
      onTouchStart={touch}
      onTouchEnd={touch}
      onTouchCancel={touch}
      onScrollCapture={({ target }) => note({ top: (target as Element).scrollTop })}
    >
      {children}
    </div>
  );
}

const SearchButton = () => (
  <button
    type="button"
    className={css.search}
    data-small
    aria-label={R.string("home_search")}
    onClick={() => getManager("search").showSearch()}
  >
    <Picture src={R.imagePath("ic_search.svg")} />
  </button>
);

const Content = observer(function Content({ model }: { model: HomeModel }) {
  const { games, banner, rooms, refreshing, refresh, match } = model;
  const top = useRef<HTMLDivElement>(null);
  // scrolls to the top when the whole list was replaced
  useLayoutEffect(() => {
    // The scrolling element is an ancestor, so this climbs to the nearest one that is scrolled. If
    // none is, `list` ends as null and nothing happens. Changes that come by polling leave
    // `edition` alone and so do not scroll.
    let list: HTMLElement | null = top.current;
    while (list && !list.scrollTop) list = list.parentElement;
    list?.scrollTo(0, 0);
  }, [rooms.edition]);
  // Hidden but not yet known: games and banner are invisible and inert, while cards open rooms.
  // Hidden and known: that part is gone, and a tap on a picture opens the host. Not hidden:
  // everything is shown and cards open rooms.
  const isHidden = Util.isAndroidVerify;
  const isReviewed = isHidden && Util.isVerifyKnown; // until the service has responded, rooms open as usual
  return (
    <PullToRefresh refreshing={refreshing} onRefresh={refresh}>
      <div ref={top} className={css.content}>
        {!isReviewed && (
          // invisible games and banner keep their place until the service has responded, so that no room moves under a finger
          <div className={`${css.top} ${isHidden ? css.awaited : ""}`} inert={isHidden}>
            <div className={css.games}>
              {games.map((game) => (
                <PremadeEntry key={game.category} game={game} busy={match.busy} onMatch={match.run} />
              ))}
            </div>
            {banner === "awaited" && <div className={css.banner} />}
            {typeof banner === "object" && (
              <button type="button" className={css.banner} aria-label={R.string("home_activity")} onClick={model.openBanner}>
                <CachedNetworkImage imageUrl={imageUrl(banner.icon)} width="100%" height="100%" fit="fill" />
              </button>
            )}
          </div>
        )}
        <RoomGrid rooms={rooms} {...(isReviewed ? { onIconTap: model.openHost } : { onTap: model.openRoom })} />
      </div>
    </PullToRefresh>
  );
});

/*
 * Draws one flying gift by its phase: nothing while it loads, a bare player for a gift that fills
 * the screen, and otherwise a square that comes from the giver, holds the player and leaves once
 * for each receiver. The player reports its start and end to the flight, whose observable fields
 * then draw the view again. `Way` does the moving, measured from the seat of the user it is given.
 */
import { observer } from "mobx-react-lite";
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { GiftPlayer } from "../../../kit/gift/GiftPlayer";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { getPointByUid } from "../seats/getPointByUid";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { FlyingGift } from "./FlyingGift";
import css from "./FlyingGiftView.module.css";
import { flyingPicture } from "./flyingPicture";
import { animateGiftIn, animateGiftOut } from "./giftAnimations";

interface Props {
  flight: FlyingGift;
  room: ChatRoomData;
}

export const FlyingGiftView = observer(function FlyingGiftView({ flight, room }: Props) {
  const { phase, hasBegun, gift } = flight;
  const { id, size, fillsScreen, hasEnd, uid, receivers } = gift;
  if (phase === "loads") return null;
  const player = <GiftPlayer id={id} size={size} atBottom={fillsScreen} onStart={flight.begin} onComplete={flight.end} />;
  // Such a gift goes from loading straight to playing and is then over, so no later phase needs a
  // case of its own here.
  if (fillsScreen) return <div className={css.screen}>{player}</div>;
  if (phase === "goes")
    return receivers.map(({ uid, count }) => (
      <Way key={uid} room={room} uid={uid} way={animateGiftOut}>
        <Thing url={flyingPicture(id, hasEnd)} />
        {count > 1 && (
          <b className={css.count}>
            x<big>{count}</big>
          </b>
        )}
      </Way>
    ));
  // Coming and playing share this one `Way`: its props stay the same, so adding the player does
  // not restart the movement. The picture stays until the player has started, which leaves no gap
  // between them.
  return (
    <Way room={room} uid={uid} way={animateGiftIn}>
      {!hasBegun && <Thing url={flyingPicture(id)} />}
      {phase === "plays" && <div className={css.player}>{player}</div>}
    </Way>
  );
});

const Thing = ({ url }: { url: string }) => <CachedNetworkImage imageUrl={url} width="100%" fit="contain" />;

interface WayProps {
  room: ChatRoomData;
  uid: number;
  way: typeof animateGiftIn;
  children: ReactNode;
}

/** The square in the middle of the room that shows the gift. `way` animates it from or to a user's seat. */
function Way({ room, uid, way, children }: WayProps) {
  const box = useRef<HTMLDivElement>(null);
  // A layout effect runs before the browser paints; with a later one the box could show in the
  // middle for a moment before it jumps to the seat.
  useLayoutEffect(() => {
    const layer = box.current?.offsetParent;
    if (!box.current || !(layer instanceof HTMLElement)) return;
    const animation = way(box.current, getPointByUid(room, uid, layer), layer);
    // Cancelling also removes the end state that `fill` would otherwise hold on the box.
    return () => animation.cancel();
  }, [room, uid, way]);
  return (
    <div ref={box} className={css.middle}>
      {children}
    </div>
  );
}

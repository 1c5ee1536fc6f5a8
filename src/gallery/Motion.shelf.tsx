/*
 * Shows the moving parts: a glint, ripples, a banner on springs and gift animations. The banner's
 * position is an animated value outside React, which the sequence changes and `Banner` observes. A
 * gift is fetched first, and then handed to the player together with its size.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Button } from "../kit/controls/Button";
import { GiftPlayer } from "../kit/gift/GiftPlayer";
import { Animated, type ValueAnimation } from "../kit/motion/Animated";
import { AnimatedRipple } from "../kit/motion/AnimatedRipple";
import { Shimmer } from "../kit/motion/Shimmer";

export const title = "动画与礼物";

const place = Animated.value(-300);
/**
 * Slides in from -300 to 0, stays for a second and slides back out. Clamping stops the last spring
 * at -300, where it would otherwise swing past its goal.
 */
const banner = Animated.sequence([
  Animated.spring(place, { toValue: 0 }),
  Animated.delay(1000),
  Animated.spring(place, { toValue: -300, overshootClamping: true }),
]);
/**
 * Two colours share the stop at 50%, which makes a hard edge: the light grows up to the middle and
 * then drops at once to a faint rest.
 */
const glint = "transparent, #ffffff4d 45%, #ffffff80 50%, #ffffff1a 50%, transparent";
const card = { display: "block", width: 200, padding: 16, borderRadius: 10, background: "var(--header)", color: "#fff" };

/**
 * Reads `at.value` inside an observer, so that a moving banner redraws itself and not the whole
 * shelf.
 */
const Banner = observer(({ at }: { at: ValueAnimation }) => (
  <span style={{ ...card, translate: `${at.value}px 0` }} role="status">
    阿柚走进了房间
  </span>
));

export function Show() {
  // The id is the player's key, so another gift gets a new player. `onComplete` clears the state,
  // so the same gift can be played again.
  const [gift, play] = useState<{ id: number; size: number }>();
  const open = async (id: number) => {
    const answer = await fetch(`/storage/static/gift/${id}.zip`);
    // The size is the length of the zip in bytes, so the whole file is read before the player
    // appears.
    play({ id, size: (await answer.arrayBuffer()).byteLength });
  };
  return (
    <>
      <h2>闪光</h2>
      <figure>
        <Shimmer period={2000} gradient={glint} radius={10}>
          <span style={card}>开黑招募中</span>
        </Shimmer>
      </figure>
      <h2>涟漪</h2>
      <figure>
        <AnimatedRipple size={160} color="var(--brand)" />
        <AnimatedRipple size={80} color="var(--rose)" delay={400} />
      </figure>
      <h2>弹簧</h2>
      <figure>
        <Banner at={place} />
      </figure>
      <figure>
        <Button onTap={() => banner.start()}>进场</Button>
        <Button kind="plain" onTap={() => banner.stop()}>
          停住
        </Button>
      </figure>
      <h2>礼物</h2>
      <figure>
        {[1, 7, 16].map((id) => (
          <Button key={id} onTap={() => open(id)}>{`礼物${id}`}</Button>
        ))}
      </figure>
      <div style={{ height: 420 }}>{gift && <GiftPlayer key={gift.id} {...gift} onComplete={() => play(undefined)} />}</div>
    </>
  );
}

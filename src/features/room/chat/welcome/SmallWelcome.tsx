/*
 * Shows one small banner and runs its whole life as two browser animations, a slide and then a
 * fade. Both start when the component mounts, and the end of the fade calls onComplete, through
 * which the model drops the banner and lets the next one in. Unmounting earlier cancels both.
 */
import { useLayoutEffect, useRef } from "react";
import { TitleBadge } from "../../../../kit/marks/TitleBadge";
import { VipBadge } from "../../../../kit/marks/VipBadge";
import { vipBackgroundProps } from "../../../../kit/marks/vipBackgroundProps";
import { springFrames } from "../../../../kit/motion/springFrames";
import { Picture } from "../../../../kit/pictures/Picture";
import { motionLevel } from "../../../../toolkit/motionLevel";
import { viewport } from "../../../../toolkit/PhoneFrame";
import { R } from "../R";
import css from "./SmallWelcome.module.css";
import type { Welcome } from "./Welcome";

interface Props {
  welcome: Welcome;
  onComplete(welcome: Welcome): void;
}

/** Slides in from the right, stays to be read, and fades. */
export function SmallWelcome({ welcome, onComplete }: Props) {
  const { name, title, vip, rank, glides, color, pause } = welcome;
  const pill = useRef<HTMLDivElement>(null);

  // A layout effect runs before the browser paints, so the banner is not seen at its resting place
  // before it slides in. The empty dependency list starts the animations once per mounted banner.
  useLayoutEffect(() => {
    const box = pill.current;
    if (!box) return;
    const width = box.offsetWidth;
    // A banner 200 wide on a viewport of 375 ends at 200 - 375 + 18 = -157, to the left of its own
    // place. Without gliding it ends at 0.
    const toValue = glides ? width - viewport.width + 18 : 0;
    // With reduced motion start and end are the same, so the banner does not travel.
    const way = springFrames(motionLevel() === "all" ? width : toValue, { toValue, speed: 1, bounciness: 3 });
    const fade = springFrames(1, { toValue: 0, speed: 1, bounciness: 1, overshootClamping: true });
    const slides = box.animate(
      { transform: way.values.map((x) => `translateX(${x}px)`) },
      { duration: way.duration, fill: "both" },
    );
    const fades = box.animate(
      { opacity: fade.values },
      { duration: fade.duration, delay: way.duration + pause, fill: "forwards" },
    );
    fades.onfinish = () => setTimeout(onComplete, 0, welcome); // deferred, because several banners may end in the same frame
    return () => {
      slides.cancel();
      fades.cancel();
    };
  }, []);

  return (
    <div ref={pill} {...vipBackgroundProps(rank ? 0 : vip, color, css.pill)} data-high={glides}>
      {rank && (
        <span className={css.medal}>
          <Picture src={R.imagePath(rank.medal)} width={32.5} />
        </span>
      )}
      <TitleBadge title={title} />
      <VipBadge level={vip} />
      {name}
      {rank && rank.text + R.string("room_welcome_some_one", "")}
    </div>
  );
}

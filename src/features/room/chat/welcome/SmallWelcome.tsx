import { observer } from "mobx-react-lite";
import { useLayoutEffect, useRef, useState } from "react";
import { TitleBadge } from "../../../../kit/badges/TitleBadge";
import { VipBadge } from "../../../../kit/badges/VipBadge";
import { Animated } from "../../../../kit/motion/Animated";
import { Picture } from "../../../../kit/Picture";
import { motion } from "../../../../toolkit/motion";
import { frame } from "../../../../toolkit/PhoneFrame";
import { R } from "../R";
import css from "./SmallWelcome.module.css";
import type { Welcome } from "./Welcome";

interface Props {
  welcome: Welcome;
  onComplete(welcome: Welcome): void;
}

/** Slides in from the right, stays to be read, and fades. */
export const SmallWelcome = observer(function SmallWelcome({ welcome, onComplete }: Props) {
  const { name, title, vip, rank, glides, color, pause } = welcome;
  const pill = useRef<HTMLDivElement>(null);
  const [slide] = useState(() => Animated.value(frame.width));
  const [fade] = useState(() => Animated.value(1));

  useLayoutEffect(() => {
    const width = pill.current?.offsetWidth ?? 0;
    const toValue = glides ? width - frame.width + 18 : 0;
    slide.set(motion() === "all" ? width : toValue);
    const run = Animated.sequence(
      [
        Animated.spring(slide, { toValue, speed: 1, bounciness: 3 }),
        Animated.delay(pause),
        Animated.spring(fade, { toValue: 0, speed: 1, bounciness: 1, overshootClamping: true }),
      ],
      (finished) => finished && onComplete(welcome),
    ).start();
    return () => run.stop();
  }, []);

  const background = `color-mix(in srgb, ${color} 70%, transparent)`;
  return (
    <div
      ref={pill}
      className={css.pill}
      data-high={glides}
      style={{ background, transform: `translateX(${slide.value}px)`, opacity: fade.value }}
    >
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
});

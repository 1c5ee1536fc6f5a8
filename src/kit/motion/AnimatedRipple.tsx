import css from "./AnimatedRipple.module.css";

interface Props {
  /** Diameter that a disc reaches while it fades. */
  size: number;
  color: string;
  /** Milliseconds before the first disc. */
  delay?: number;
}

/** A disc that grows from its centre every three seconds. The parent sets its position. */
const AnimatedRing = ({ size, color, delay = 0 }: Props) => (
  <span className={css.ring} style={{ width: size, height: size, background: color, animationDelay: `${delay}ms` }} />
);

/** Growing discs, one each second. */
export const AnimatedRipple = ({ size, color, delay = 0 }: Props) => (
  <span className={css.ripple} style={{ width: size, height: size }}>
    {[0, 1000, 2000].map((later) => (
      <AnimatedRing key={later} size={size} color={color} delay={delay + later} />
    ))}
  </span>
);

import css from "./AnimatedRipple.module.css";

interface Props {
  /** The diameter that a disc reaches while it fades. */
  size: number;
  color: string;
  /** Milliseconds before the first disc. */
  delay?: number;
}

/** A disc that grows out of the middle, every three seconds. Its parent places it. */
const AnimatedRing = ({ size, color, delay = 0 }: Props) => (
  <span className={css.ring} style={{ width: size, height: size, background: color, animationDelay: `${delay}ms` }} />
);

/** A new disc every second. */
export const AnimatedRipple = ({ size, color, delay = 0 }: Props) => (
  <span className={css.ripple} style={{ width: size, height: size }}>
    {[0, 1000, 2000].map((later) => (
      <AnimatedRing key={later} size={size} color={color} delay={delay + later} />
    ))}
  </span>
);

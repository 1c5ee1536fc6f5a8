/*
 * Shows a card with the user's VIP level and the way to the next one, above a list of privileges.
 * The figures come from the mall through levelProgress, and the component keeps no state.
 */
import type { CSSProperties } from "react";
import { getVipColor } from "../../../base/words/getVipColor";
import { Crown } from "../../../kit/marks/Crown";
import { Privileges } from "../Privileges";
import { R } from "../R";
import type { Mall } from "../vipApi";
import css from "./LevelTab.module.css";
import { levelProgress } from "./levelProgress";

/** The user's VIP level, which grows with what he gives away. */
export function LevelTab({ mall }: { mall: Mall }) {
  // At level 0 the card is grey and has no heading, but progress towards level 1 can still appear.
  const { level } = mall;
  // Undefined if no higher level follows, which hides both the hint and the bar.
  const progress = levelProgress(mall);
  const privileges = [
    { icon: R.imagePath("vip_room_badge.svg"), name: R.string("vip_room_badge"), text: R.string("vip_room_badge_desc") },
    { icon: R.imagePath("vip_kefu.svg"), name: R.string("vip_kefu"), text: R.string("vip_kefu_desc") },
  ];
  return (
    <div className={css.tab}>
      <section className={css.card} style={{ "--level": level > 0 ? getVipColor(level) : "#9a9aa8" } as CSSProperties}>
        <div className={css.head}>
          <span className={css.emblem}>
            <Crown />
          </span>
          <div>
            {level > 0 && <h2>{`VIP ${level}`}</h2>}
            {progress && <p>{R.string("vip_upgrade_need", progress.missing)}</p>}
          </div>
        </div>
        {progress && <Progress level={level} {...progress} />}
      </section>
      <Privileges heading={R.string("vip_room_privilege")} of={privileges} areCards />
    </div>
  );
}

/**
 * The bubble shows coins rounded up, while the bar is filled by the exact ratio. With 12345 cents
 * given between 100 and 500 coins, the bubble says 24 of 400 and the ratio is about 0.0586. Of the
 * two crowns below, the one for level 0 is hidden.
 */
function Progress({ level, spent, span, ratio }: { level: number } & NonNullable<ReturnType<typeof levelProgress>>) {
  return (
    <div className={css.progress} style={{ "--ratio": ratio } as CSSProperties}>
      <span className={css.bubble}>{R.string("vip_ratio_price", spent, span)}</span>
      <div className={css.track} role="progressbar" aria-valuemin={0} aria-valuemax={span} aria-valuenow={spent} />
      <div className={css.levels}>
        {[level, level + 1].map((one) => (
          <span key={one} hidden={one < 1} data-next={one > level}>
            <Crown />
            {one}
          </span>
        ))}
      </div>
    </div>
  );
}

/*
 * Draws the wide banner from a Welcome that readWelcome has prepared, and keeps no state or timer
 * of its own. WelcomesModel decides when it appears and takes it away after its fixed time, which
 * therefore has to cover the animation in the styles. The title chooses between a big emblem above
 * the name and a small badge beside it.
 */
import { getVipColor } from "../../../../base/words/getVipColor";
import { NumText } from "../../../../kit/marks/NumText";
import { TitleBadge } from "../../../../kit/marks/TitleBadge";
import { VipBadge } from "../../../../kit/marks/VipBadge";
import { vipBackgroundProps } from "../../../../kit/marks/vipBackgroundProps";
import { CachedNetworkImage } from "../../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./LargeWelcome.module.css";
import type { Welcome } from "./Welcome";

const emblems = [
  "large_welcome_t1.png",
  "large_welcome_t2.png",
  "large_welcome_t3.png",
  "large_welcome_t4.png",
  "large_welcome_t5.png",
] as const;

interface Props {
  welcome: Welcome;
  /** Whether the banner covers the chat, because few seats leave no space above it. */
  overlaps: boolean;
}

/** The banner of a high-ranking guest, as wide as the screen. Styles animate it, the model removes it. */
export function LargeWelcome({ welcome: { name, title, vip, hot, mount, rank }, overlaps }: Props) {
  // Titles count from 1, so title 4 takes index 3. Title 0 or one above 5 finds undefined, and no
  // emblem is drawn.
  const emblem = emblems[title - 1];
  // From title 4 on the emblem replaces the small badge. With a lower title and a hot number above
  // 0 both appear: title 3 with hot 8 shows the third emblem and the badge.
  return (
    <div className={css.welcome} data-overlaps={overlaps}>
      <div className={css.title}>
        {emblem && (title >= 4 || hot > 0) && <Picture src={R.imagePath(emblem)} width={100} />}
        {hot > 0 && (
          <p className={css.hot}>
            <Picture src={R.imagePath("large_welcome_hot.png")} width={27} />
            <NumText>{hot}</NumText>
          </p>
        )}
      </div>
      <div {...vipBackgroundProps(vip, getVipColor(vip, false), css.name)}>
        {mount && (
          <span className={css.mount}>
            <CachedNetworkImage imageUrl={mount} width={60} fit="contain" />
          </span>
        )}
        {title < 4 && <TitleBadge title={title} />}
        <VipBadge level={vip} />
        <p>{R.string("room_welcome_some_one", name + (rank?.text ?? ""))}</p>
      </div>
    </div>
  );
}

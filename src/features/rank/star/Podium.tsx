import { NumText } from "../../../kit/marks/NumText";
import { FramedAvatar } from "../../../kit/people/FramedAvatar";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { showImage } from "../rows/taps";
import css from "./Podium.module.css";
import type { StarGift } from "./starApi";

/** The first three on a podium, with the second at the left of the first. */
export const Podium = ({ gift: { stars, frames, icon } }: { gift: StarGift }) => (
  <ol className={css.podium}>
    {stars.slice(0, 3).map(({ uid, icon: face, name, count }, index) => (
      <li key={uid} data-place={index + 1}>
        <button type="button" onClick={() => showImage(uid)}>
          <FramedAvatar icon={face} size={index ? 58 : 74} frame={frames[index]} />
          <b>{name}</b>
        </button>
        <div className={css.step}>
          <em>{index + 1}</em>
          <span>
            <CachedNetworkImage imageUrl={icon} width={18} />
            <NumText> x {count}</NumText>
          </span>
        </div>
      </li>
    ))}
  </ol>
);

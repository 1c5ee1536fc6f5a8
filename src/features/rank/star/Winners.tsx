/*
 * Shows who came first last week for each gift, with a tap on a winner opening that user's images.
 */
import { FramedAvatar } from "../../../kit/people/FramedAvatar";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { R } from "../R";
import { showImage } from "../rows/taps";
import type { StarGift } from "./starApi";
import css from "./Winners.module.css";

/** The winners of last week. */
export function Winners({ gifts }: { gifts: readonly StarGift[] }) {
  // A uid of 0 means that the gift has no winner: uids 0 and 7 leave one entry.
  const winners = gifts.map(({ winner }) => winner).filter(({ uid }) => uid > 0);
  // Without winners the heading is left out, too.
  if (!winners.length) return null;
  // The entries are keyed by the gift's picture and not by uid, since one user may have won both.
  return (
    <section className={css.panel}>
      <h2>{R.string("top_one_of_last_week")}</h2>
      <ul>
        {winners.map(({ uid, icon, name, frame, gift, giftName }) => (
          <li key={gift}>
            <button type="button" data-whole aria-label={name} onClick={() => showImage(uid)} />
            <FramedAvatar icon={icon} size={50} frame={frame} />
            <div>
              <b>{name}</b>
              <p>
                <CachedNetworkImage imageUrl={gift} width={18} />
                {giftName}
              </p>
            </div>
          </li>
        ))}
      </ul>
    </section>
  );
}

/*
 * Draws whichever state a BoxShow is in: a scene if there is one, or else a button for the gifts
 * that wait, or nothing. The BoxShow decides what comes when; this view only reads its state and
 * reports taps to it.
 */
import { observer } from "mobx-react-lite";
import { storageUrl } from "../../base/media/imageUrl";
import { NumText } from "../../kit/marks/NumText";
import { CachedNetworkImage } from "../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../kit/pictures/Picture";
import { stack } from "../../toolkit/stack";
import type { BoxShow, ShownPrize } from "./BoxShow";
import { R } from "./R";
import css from "./RewardAnimationsView.module.css";

/** A prize that flies by lets all touches through. On the dark background a tap opens the next scene. */
export const RewardAnimationsView = observer(function RewardAnimationsView({ show }: { show: BoxShow }) {
  // `next` and `look` work apart from the object because BoxShow binds its methods.
  const { scene, turn, waiting, next, look } = show;
  if (scene?.is === "won") {
    return (
      <div className={css.won}>
        <Thing key={turn} prize={scene.prize} />
      </div>
    );
  }
  if (scene) {
    return (
      <button type="button" className={css.dark} data-scene={scene.is} onClick={next}>
        <span className={css.rays} />
        {scene.is === "made" ? <Thing key={turn} prize={scene.prize} /> : <Pieces />}
      </button>
    );
  }
  if (!waiting.length || stack.top?.screen.kind !== "page") return null; // the box would cover the buttons of a sheet
  // The number is the sum of `num`, not the length of the list: two gifts with 2 and 3 show ×5.
  return (
    <button type="button" className={css.waiting} aria-label={R.string("reward_waits")} onClick={look}>
      <Picture src={R.imagePath("qr_gift.png")} width={36} />
      <NumText>×{waiting.reduce((sum, { num }) => sum + num, 0)}</NumText>
    </button>
  );
});

const Thing = ({ prize: { image, name } }: { prize: ShownPrize }) => (
  <span className={css.thing}>
    <CachedNetworkImage imageUrl={storageUrl(image)} width="100%" fit="contain" alt={name} />
  </span>
);

const corners = [0, 1, 2, 3];

/**
 * Needs no `turn` as key, unlike Thing: a "made" scene follows each "pieces" scene, so React
 * removes these spans in between and their animation starts anew.
 */
const Pieces = () =>
  corners.map((corner) => (
    <span key={corner} className={css.piece}>
      <Picture src={R.imagePath("piece.png")} width={36} />
    </span>
  ));

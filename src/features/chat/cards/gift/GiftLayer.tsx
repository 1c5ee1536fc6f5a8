import { observer } from "mobx-react-lite";
import { GiftPlayer } from "../../../../kit/gift/GiftPlayer";
import type { GiftQueue } from "./GiftQueue";
import css from "./gift.module.css";

export const GiftLayer = observer(function GiftLayer({ queue: { playing, played, next } }: { queue: GiftQueue }) {
  if (!playing) return null;
  const { id, size, fillsScreen } = playing;
  return (
    <div key={played} className={css.layer} data-fills={fillsScreen} data-gift={id}>
      <GiftPlayer id={id} size={size} atBottom={fillsScreen} onComplete={next} />
    </div>
  );
});

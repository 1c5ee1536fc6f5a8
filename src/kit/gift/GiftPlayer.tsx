import { useEffect, useEffectEvent, useRef } from "react";
import { motionLevel } from "../../toolkit/motionLevel";
import type { SafePromise } from "../../toolkit/SafePromise";
import css from "./GiftPlayer.module.css";
import { cacheGiftWithTry, embedImages, readGiftArchive } from "./giftArchive";

interface Props {
  id: number;
  /** Size of the animation's file in bytes, as told by the gift's message. */
  size: number;
  /** Aligns the animation with the lower edge of its place, which a tall enough animation fills. */
  atBottom?: boolean;
  /** Called when the animation becomes visible. */
  onStart?(): void;
  /** Called when the animation has ended, or cannot be loaded. */
  onComplete?(): void;
}

/** Loads the player. Call it early, so that the first gift does not wait for it. */
export const loadLottie = () => import("lottie-web/build/player/lottie_light");

/** Whether the animation is nearly as tall as its place, or taller. Then it fills it, with cut edges. */
const fills = ({ clientWidth, clientHeight }: HTMLElement, { w, h }: Record<string, unknown>) =>
  clientHeight / clientWidth < (Number(h) / Number(w)) * 1.2;

const appearing = [{ opacity: 0 }, { opacity: 1, offset: 0.15 }, { opacity: 1, offset: 0.85 }, { opacity: 0 }];

async function play(container: HTMLElement, { id, size, atBottom, onStart }: Props, life: AbortSignal) {
  if (!(await cacheGiftWithTry(id, size))) return;
  const [gift, { default: lottie }] = await Promise.all([readGiftArchive(id), loadLottie()]);
  life.throwIfAborted();
  const animationData = embedImages(gift, life);
  const atFoot = fills(container, animationData) ? "xMidYMax slice" : "xMidYMax meet";
  const rendererSettings = { preserveAspectRatio: atBottom ? atFoot : "xMidYMid meet" };
  /** Whether to only fade the middle frame in and out, for users who prefer less motion. */
  const isStill = atBottom === true && motionLevel() !== "all";
  const options = { renderer: "svg", loop: false, autoplay: !isStill } as const;
  const animation = lottie.loadAnimation({ container, ...options, animationData, rendererSettings });
  animation.setSubframe(atBottom === true); // small animations keep to their own frame rate, as up to three play at once
  animation.addEventListener("DOMLoaded", () => onStart?.());
  await new Promise<void>((done) => {
    animation.addEventListener("complete", () => done());
    if (isStill) {
      animation.addEventListener("DOMLoaded", () => animation.goToAndStop(animation.totalFrames / 2, true));
      container.animate(appearing, { duration: animation.getDuration() * 1000, fill: "both" }).onfinish = () => done();
    }
    life.addEventListener("abort", () => done(), { once: true });
  });
  animation.destroy();
}

/** Plays the animation of a gift once, as large as its place allows. */
export function GiftPlayer(props: Props) {
  const box = useRef<HTMLDivElement>(null);
  const onComplete = useEffectEvent(() => props.onComplete?.());
  useEffect(() => {
    const life = new AbortController();
    const run: () => SafePromise = async () => {
      if (box.current) await play(box.current, props, life.signal).catch((error) => life.signal.aborted || console.warn(error));
      if (!life.signal.aborted) onComplete();
      life.abort();
    };
    run();
    return () => life.abort();
  }, [props.id]);
  return <div ref={box} className={css.player} />;
}

import { useEffect, useEffectEvent, useRef } from "react";
import { motionLevel } from "../../toolkit/motionLevel";
import type { SafePromise } from "../../toolkit/SafePromise";
import css from "./GiftPlayer.module.css";
import { cacheGiftWithTry, readArchive, withImages } from "./giftArchive";

interface Props {
  id: number;
  /** In bytes, as the gift's message tells it. */
  size: number;
  /** Fills its place from the lower edge up. */
  atBottom?: boolean;
  /** It can be seen from now on. */
  onStart?(): void;
  /** The animation has run to its end, or cannot be had. */
  onComplete?(): void;
}

/** The first gift need not wait for it, nor the page stop for it then. */
export const loadLottie = () => import("lottie-web/build/player/lottie_light");

/** Screens differ a little from the one that it was drawn for: it may lose an edge, but shows none. One made for a screen's foot stays whole. */
const fills = ({ clientWidth, clientHeight }: HTMLElement, { w, h }: Record<string, unknown>) =>
  clientHeight / clientWidth < (Number(h) / Number(w)) * 1.2;

const appearing = [{ opacity: 0 }, { opacity: 1, offset: 0.15 }, { opacity: 1, offset: 0.85 }, { opacity: 0 }];

async function play(container: HTMLElement, { id, size, atBottom, onStart }: Props, life: AbortSignal) {
  if (!(await cacheGiftWithTry(id, size))) return;
  const [gift, { default: lottie }] = await Promise.all([readArchive(id), loadLottie()]);
  life.throwIfAborted();
  const animationData = withImages(gift, life);
  const atFoot = fills(container, animationData) ? "xMidYMax slice" : "xMidYMax meet";
  const rendererSettings = { preserveAspectRatio: atBottom ? atFoot : "xMidYMid meet" };
  /** One that would fly across the whole screen. Whoever asked for less motion sees its middle fade in and out. */
  const isStill = atBottom === true && motionLevel() !== "all";
  const options = { renderer: "svg", loop: false, autoplay: !isStill } as const;
  const animation = lottie.loadAnimation({ container, ...options, animationData, rendererSettings });
  animation.setSubframe(atBottom === true); // small ones play three at a time: each is drawn as often as its maker wanted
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

/** Plays a gift's animation once, as large as the place it is given. */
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

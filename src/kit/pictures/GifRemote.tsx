import { type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { motionLevel } from "../../toolkit/motionLevel";
import { sleep } from "../../toolkit/timers";
import { Loading } from "../loading/Loading";
import { animationDuration } from "./animationDuration";
import { extractFirstFrame } from "./extractFirstFrame";
import { makeAnimationEndless } from "./makeAnimationEndless";

interface Props {
  uri: string;
  /** Repeats as long as it is shown. Stands still for users who prefer less motion. */
  loop?: boolean;
  errorWidget?: ReactNode;
  /** Called when the picture has run to its end, or can't be loaded. */
  onComplete?(): void;
}

async function load(uri: string, signal?: AbortSignal) {
  const answer = await fetch(uri, { signal: signal ?? null });
  if (!answer.ok) throw new Error(`No picture at ${uri}`);
  return new Uint8Array(await answer.arrayBuffer());
}

/**
 * Object URLs of repeating pictures, by their address. All rows
 * share them, and a list that is scrolled back has them at once.
 */
const endlessOnes = new Map<string, string>();

async function loadEndless(uri: string) {
  const known = endlessOnes.get(uri);
  if (known) return known;
  const picture = new Blob([makeAnimationEndless(await load(uri))]);
  const address = URL.createObjectURL(motionLevel() === "fades" ? await extractFirstFrame(picture) : picture);
  endlessOnes.set(uri, address);
  return address;
}

/**
 * An animated picture. Without `loop` it plays once from its start, by an object URL
 * of its own, since browsers neither start a known address again nor report the end.
 */
export function GifRemote({ uri, loop = false, errorWidget, onComplete }: Props) {
  const [address, setAddress] = useState(loop ? endlessOnes.get(uri) : undefined);
  const [isLost, lose] = useState(false);
  const complete = useEffectEvent(() => onComplete?.());
  useEffect(() => {
    const life = new AbortController();
    const play = async () => {
      if (loop) return setAddress(await loadEndless(uri));
      const bytes = await load(uri, life.signal);
      const own = URL.createObjectURL(new Blob([bytes]));
      life.signal.addEventListener("abort", () => URL.revokeObjectURL(own));
      setAddress(own);
      await sleep(animationDuration(bytes), life.signal);
    };
    play()
      .catch((error) => {
        if (life.signal.aborted) return;
        console.warn(error);
        lose(true);
      })
      .finally(() => loop || life.signal.aborted || complete());
    return () => life.abort();
  }, [uri, loop]);
  if (address) return <img src={address} alt="" width="100%" height="100%" draggable={false} />;
  return isLost ? errorWidget : <Loading />;
}

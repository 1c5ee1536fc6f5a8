import { type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { sleep } from "../../toolkit/timers";
import { Loading } from "../loading/Loading";
import { playTime } from "./playTime";

interface Props {
  uri: string;
  errorWidget?: ReactNode;
  /** It has run to its end, or cannot be had. */
  onComplete?(): void;
}

/** An animated picture that plays once, from its start: browsers neither begin anew for a known address nor tell of the end. */
export function GifRemote({ uri, errorWidget, onComplete }: Props) {
  const [address, setAddress] = useState<string>();
  const [isLost, lose] = useState(false);
  const complete = useEffectEvent(() => onComplete?.());
  useEffect(() => {
    const life = new AbortController();
    const play = async () => {
      const answer = await fetch(uri, { signal: life.signal });
      if (!answer.ok) throw new Error(`No picture at ${uri}`);
      const bytes = new Uint8Array(await answer.arrayBuffer());
      const own = URL.createObjectURL(new Blob([bytes]));
      life.signal.addEventListener("abort", () => URL.revokeObjectURL(own));
      setAddress(own);
      await sleep(playTime(bytes), life.signal);
    };
    play()
      .catch((error) => {
        if (life.signal.aborted) return;
        console.warn(error);
        lose(true);
      })
      .finally(() => life.signal.aborted || complete());
    return () => life.abort();
  }, [uri]);
  if (address) return <img src={address} alt="" width="100%" height="100%" draggable={false} />;
  return isLost ? errorWidget : <Loading />;
}

/*
 * Shows a game's page in a sandboxed frame and connects it to its model. While the model is
 * loading, a layer with a status text or a button for another attempt is drawn as well.
 */
import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { R as base } from "../../../base/R";
import { Button } from "../../../kit/controls/Button";
import { Loading } from "../../../kit/loading/Loading";
import css from "./GameBoard.module.css";
import type { GameFrameModel } from "./GameFrameModel";

/** `allow-same-origin` gives the frame the games' own origin, without which a game could not load its files. */
export const GameFrame = observer(function GameFrame({ view, title }: { view: GameFrameModel; title: string }) {
  const frame = useRef<HTMLIFrameElement>(null);
  useEffect(() => {
    const handleMessage = (event: MessageEvent) => {
      // Messages from other windows arrive here, too, so the source must be this frame. The first
      // condition keeps a null source from matching a frame without a window.
      if (event.source && event.source === frame.current?.contentWindow) view.connect(event);
    };
    addEventListener("message", handleMessage);
    return () => removeEventListener("message", handleMessage);
  }, [view]);
  // A new `attempt` changes the key, so React replaces the frame and the host page loads afresh.
  // It finds the app's origin after the `#`.
  return (
    <>
      <iframe
        key={view.attempt}
        ref={frame}
        className={css.frame}
        title={title}
        src={`${view.origin}/game/host.html#${location.origin}`}
        sandbox="allow-scripts allow-same-origin"
        allow="autoplay"
        data-hidden={view.loading}
      />
      {view.loading && (
        <div className={css.waiting}>
          {!view.failed && (
            <div>
              <Loading />
            </div>
          )}
          <p role="status">{view.text}</p>
          {view.failed && <Button onTap={view.retry}>{base.string("base_tap_retry")}</Button>}
        </div>
      )}
    </>
  );
});

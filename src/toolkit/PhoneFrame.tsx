import { action, observable } from "mobx";
import { observer } from "mobx-react-lite";
import { useLayoutEffect, useRef, useState } from "react";
import { ErrorBoundary } from "./ErrorBoundary";
import { watchKeyboard } from "./keyboard";
import type { NonTouchInput } from "./NonTouchInput";
import { type OverlayName, overlays } from "./overlays";
import { PageLayers } from "./PageLayers";
import css from "./PhoneFrame.module.css";
import { registerTouchHandlers } from "./pressable";
import { screenReaderText } from "./screenReaderText";
import { stack } from "./stack";

/** Size of the frame that holds the whole app, in points. On a desktop it is smaller than the window. */
export const viewport = observable({ width: 390, height: 844 });

/** The frame of the app: a phone's whole screen, the middle of a tablet's or of a low window, or a drawn phone on a desktop. */
export function PhoneFrame({ pull }: { pull: boolean }) {
  const box = useRef<HTMLDivElement>(null);
  const [Beyond, setBeyond] = useState<typeof NonTouchInput>();
  useLayoutEffect(() => {
    const { current: phone } = box;
    if (!phone) return;
    const life = new AbortController();
    registerTouchHandlers(phone, life.signal);
    import("./NonTouchInput").then(({ NonTouchInput }) => life.signal.aborted || setBeyond(() => NonTouchInput), console.warn);
    watchKeyboard(phone, life.signal);
    const measure = new ResizeObserver(([entry]) => {
      if (entry) action(() => Object.assign(viewport, { width: entry.contentRect.width, height: entry.contentRect.height }))();
    });
    measure.observe(phone);
    life.signal.addEventListener("abort", () => measure.disconnect());
    return () => life.abort();
  }, []);
  return (
    <div ref={box} className={css.frame}>
      <Floors pull={pull} />
      <Announcer />
      {Beyond && <Beyond frame={box} />}
      <div className={css.home} />
    </div>
  );
}

/** All layers of the app. Those below the lock are inert while it is shown, so that no key reaches them. */
const Floors = observer(function Floors({ pull }: { pull: boolean }) {
  return (
    <>
      <div className={css.below} inert={overlays.isLocked}>
        <PageLayers stack={stack} pull={pull} />
        <Floor floor="float" />
        <Floor floor="notice" />
        <Floor floor="turn" />
      </div>
      <Floor floor="lock" />
    </>
  );
});

const Announcer = observer(() => (
  <p className={css.told} aria-live="polite" data-told>
    {screenReaderText.text}
  </p>
));

/** One layer above the pages. Its errors don't end the pages, except in the lock, which hides them. */
const Floor = observer(function Floor({ floor }: { floor: OverlayName }) {
  const shown = overlays.shown.filter((layer) => layer.floor === floor);
  return (
    <div className={css.floor} data-floor={floor}>
      {shown.map(({ id, content }) => (
        <div key={id}>{floor === "lock" ? content : <ErrorBoundary onError={reportError}>{content}</ErrorBoundary>}</div>
      ))}
    </div>
  );
});

import { observer } from "mobx-react-lite";
import { type MouseEvent, type RefObject, useEffect, useLayoutEffect, useRef } from "react";
import { ErrorBoundary } from "./ErrorBoundary";
import { ignoreTaps, userReactionMs } from "./ignoreTaps";
import { isFailedDownload } from "./isFailedDownload";
import { noteIgnoredTap } from "./noteIgnoredTap";
import css from "./PageLayers.module.css";
import type { Entry } from "./PageStack";
import { hasActedWithin } from "./pressable";
import { Sheet } from "./Sheet";
import { useFocus } from "./useFocus";

function placeOf(entry: Entry, pulled: Entry | undefined, wasCovered: boolean) {
  const { ended, pagesAbove } = entry;
  if (pulled === entry && !ended) return "pulled";
  if (pulled && pagesAbove.length === 1 && pagesAbove[0] === pulled) return "revealed";
  // a page that is closed while covered plays no closing animation
  if (pagesAbove.length || (ended && wasCovered)) return "covered";
  return ended ? "gone" : "shown";
}

/** Hides covered pages from layout and paint, once the page above has arrived. */
function useRest(layer: RefObject<HTMLElement | null>, place: string) {
  // no transition of `content-visibility`: after one, Firefox would let no tap through to the page
  useLayoutEffect(() => {
    const page = layer.current;
    if (place !== "covered" || !page) return;
    let covered = true;
    void Promise.allSettled(page.getAnimations().map((move) => move.finished)).then(() => {
      if (covered) page.dataset.hidden = "";
    });
    return () => {
      covered = false;
      delete page.dataset.hidden;
    };
  }, [place]);
}

/** Ignores taps on a layer that has just opened by itself, as they were meant for what it covers. */
function useArrival(layer: RefObject<HTMLElement | null>, { stack, content }: Entry, top: boolean) {
  const isKnown = useRef(false);
  useLayoutEffect(() => {
    if (!top || !layer.current || content.is === "loading") return;
    const isAsked = hasActedWithin(isKnown.current ? 3000 : userReactionMs);
    isKnown.current = true;
    if (stack.drawn.length > 1 && !isAsked) ignoreTaps(layer.current);
  }, [top, content, stack, layer]);
}

/** Keeps an ended entry drawn until its closing animation is over. */
function useWayOut(layer: RefObject<HTMLElement | null>, entry: Entry) {
  const { ended, stack } = entry;
  useLayoutEffect(() => {
    if (!ended) return;
    // only the closing animation: others are stopped once the page is out of sight, and never finish
    const own = [layer.current, ...(layer.current?.children ?? [])];
    const isWayOut = ({ id, effect }: Animation) =>
      id === "way" || own.includes((effect as KeyframeEffect).target as HTMLElement);
    const moves = layer.current?.getAnimations({ subtree: true }).filter(isWayOut) ?? [];
    // a limit, as the browser stops the animations of a page that another one covers on its way in
    const late = new Promise((done) => setTimeout(done, 600));
    void Promise.race([Promise.allSettled(moves.map((move) => move.finished)), late]).then(() => stack.forget(entry));
  }, [ended, entry, stack]);
}

/** Closes a dialog or sheet on a tap beside it. Not in its first 300 ms, as that may be a double tap. */
function useTapBeside({ stack, content, dismissible }: Entry) {
  const seenSince = useRef(Number.POSITIVE_INFINITY);
  useEffect(() => {
    if (content.is === "loading") return;
    const timer = setTimeout(() => (seenSince.current = performance.now()), 300);
    return () => clearTimeout(timer);
  }, [content]);
  return ({ target, currentTarget, timeStamp }: MouseEvent) => {
    const isBeside = target === currentTarget || (target as HTMLElement).dataset.beside !== undefined;
    if (!isBeside || !dismissible) return;
    if (timeStamp > seenSince.current) stack.back();
    else noteIgnoredTap("the dialog or sheet beside it has just opened");
  };
}

const Content = observer(function Content({ entry: { content, stack, load, fail } }: { entry: Entry }) {
  if (content.is === "ready") {
    return (
      <ErrorBoundary onError={fail}>
        <content.View model={content.model} />
      </ErrorBoundary>
    );
  }
  if (content.is === "loading") return null;
  return (
    <div className={css.failed} role="alert">
      <p>{isFailedDownload(content.error) ? "页面打不开，请检查网络" : "出错了，页面无法显示"}</p>
      <button type="button" onClick={load}>
        重试
      </button>
      {stack.entries.length > 1 && (
        <button type="button" onClick={() => stack.back()}>
          返回
        </button>
      )}
    </div>
  );
});

const dialogs = { dialog: undefined, drop: undefined, viewer: undefined, drawer: "侧栏" } as const;

/** One entry of the stack: page, dialog, sheet, drawer or viewer. */
export const Layer = observer(function Layer({ entry, pulled }: { entry: Entry; pulled: Entry | undefined }) {
  const { stack, ended, content, screen } = entry;
  const { kind } = screen;
  const layer = useRef<HTMLDivElement>(null);
  const top = stack.top === entry;
  const place = placeOf(entry, pulled, layer.current?.dataset.place === "covered");
  const onClick = useTapBeside(entry);
  useRest(layer, place);
  useWayOut(layer, entry);
  useArrival(layer, entry, top);
  useFocus(layer, entry.id, top, content);

  // a dialog gets its veil only with its content, as an empty veil would look like a hanging app
  const isAwaited = content.is === "loading" && (kind === "dialog" || kind === "drop");
  return (
    <div
      ref={layer}
      id={`layer${entry.id}`}
      className={css.layer}
      data-awaited={isAwaited || undefined}
      data-kind={kind}
      data-place={place}
      inert={!top}
      aria-hidden={ended || undefined} // for screen readers that don't know `inert`
      tabIndex={-1}
      {...(kind !== "page" && { onClick })}
      {...(kind in dialogs && { role: "dialog", "aria-label": dialogs[kind as keyof typeof dialogs] })}
    >
      {kind !== "sheet" && !isAwaited && (
        <div className={css.panel} data-ground={content.is !== "ready" && screen.isDark ? "night" : entry.ground}>
          <Content entry={entry} />
        </div>
      )}
      {kind === "sheet" && content.is !== "loading" && (
        <Sheet open={!ended} of={entry}>
          <Content entry={entry} />
        </Sheet>
      )}
      {content.is === "loading" && !ended && <div className={css.waiting} role="progressbar" aria-label="加载中" />}
    </div>
  );
});

import { type RefObject, useLayoutEffect, useRef } from "react";

function dialogOf(layer: HTMLElement) {
  if (layer.dataset.kind === "page") return null;
  return layer.role ? layer : layer.querySelector<HTMLElement>("[role=dialog]");
}

/** Headings with content, as an empty one would give no name. */
export const headingSelector = "h1:not(:empty), h2:not(:empty)";

/** Names a dialog for screen readers by its heading, which may come late, or else by its first text. */
function nameDialog(dialog: HTMLElement, id: string) {
  if (dialog.ariaLabel) return undefined;
  const arrivals = new MutationObserver(() => name());
  const name = () => {
    const heading = dialog.querySelector(headingSelector);
    const words = heading ?? dialog.querySelector("p, [aria-label]");
    if (heading) arrivals.disconnect();
    if (!words) return;
    words.id ||= `${id}${words.tagName}`;
    dialog.setAttribute("aria-labelledby", words.id);
  };
  arrivals.observe(dialog, { childList: true, subtree: true });
  name();
  return () => arrivals.disconnect();
}

/** The element that gets the focus of a layer: one whose name a screen reader can announce. */
export function initialFocusOf(layer: HTMLElement) {
  const first = layer.querySelector<HTMLElement>(`${headingSelector}, [role=tab][aria-selected=true]`);
  if (first instanceof HTMLHeadingElement) first.tabIndex = -1;
  return dialogOf(layer) ?? first ?? layer;
}

/** Keeps the focus in the topmost layer: at its beginning, or where it was before the layer was covered. */
export function useFocus(layer: RefObject<HTMLElement | null>, id: number, top: boolean, content: object) {
  const last = useRef<Element>(null);
  useLayoutEffect(() => {
    const dialog = layer.current && dialogOf(layer.current);
    return dialog ? nameDialog(dialog, `words${id}`) : undefined;
  }, [layer, id, content]);
  useLayoutEffect(() => {
    const [box, at] = [layer.current, document.activeElement];
    if (!top || !box || (at !== box && box.contains(at))) return;
    const before = last.current?.isConnected ? (last.current as HTMLElement) : undefined;
    (before ?? initialFocusOf(box)).focus({ preventScroll: true });
  }, [layer, top, content]);
  useLayoutEffect(() => {
    if (!top) return;
    return () => {
      last.current = document.activeElement;
    };
  }, [top]);
}

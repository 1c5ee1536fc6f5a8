import { lastTapped } from "../../toolkit/pressable";

/** The shown layers of the page stack, the lowest first. */
const layersNow = () => [...document.querySelectorAll<HTMLElement>('[data-kind][data-place="shown"]')];

/** The topmost page that can be seen. A viewer covers all that lies below. */
export const findVisiblePage = () => layersNow().findLast(({ dataset: { kind } }) => kind === "page" || kind === "viewer");

/** Whether an element is visible. Safari has `checkVisibility` only from 17.4 on. */
const isShown = (part: HTMLElement) =>
  part.checkVisibility?.({ visibilityProperty: true }) ??
  (part.getClientRects().length > 0 && getComputedStyle(part).visibility === "visible");

/** The visible element of a page with the attribute `data-…`, as pages also keep hidden parts. */
export const findVisiblePart = (page: HTMLElement | undefined, name: "foot" | "chat" | "bar" | "notices" | "lines") =>
  [...(page?.querySelectorAll<HTMLElement>(`[data-${name}]`) ?? [])].find(isShown);

/** Edges of an element within its layer, once running animations have ended. */
export function layoutRectIn(layer: HTMLElement, part: HTMLElement) {
  let [left, top] = [0, 0];
  for (let at: Element | null = part; at instanceof HTMLElement && at !== layer; at = at.offsetParent) {
    left += at.offsetLeft;
    top += at.offsetTop;
  }
  return { left, top, right: left + part.offsetWidth, bottom: top + part.offsetHeight };
}

/** The visible part of a dialog. One with `ground: "none"` lies in a panel as large as the window. */
const bodyOf = (panel: Element | null | undefined) =>
  ((panel as HTMLElement | null)?.dataset.ground === "none" ? panel?.firstElementChild : panel) as HTMLElement | null | undefined;

/** The panel of a sheet or dialog, which leaves a part of the page free. Undefined for other layers. */
function panelIn(over: HTMLElement | undefined) {
  const kind = over?.dataset.kind;
  if (kind === "sheet") return over?.querySelector<HTMLElement>('[role="dialog"]');
  return kind === "dialog" ? bodyOf(over?.firstElementChild) : undefined;
}

function panelNow() {
  const over = layersNow().at(-1);
  const panel = panelIn(over);
  if (!over || !panel) return undefined;
  const top = over.dataset.kind === "sheet" ? over.offsetHeight - panel.offsetHeight : layoutRectIn(over, panel).top;
  const [first] = panel.children;
  const edge = first instanceof HTMLElement ? Math.min(0, first.offsetTop) : 0; // an avatar may stand out above the panel
  return { top, bottom: top + panel.offsetHeight, below: over.offsetHeight - top - edge };
}

/** The floating window of the room that the user is in while he looks at other pages. */
const floatNow = () => document.querySelector<HTMLElement>("[data-float]");

/** Puts a toast beside a room's host. Returns whether there is enough space. */
function standBesideHost(toast: HTMLElement, page: HTMLElement) {
  const spot = findVisiblePart(page, "notices");
  if (!spot || spot.offsetWidth < 90) return false;
  const { left, top, bottom } = layoutRectIn(page, spot);
  toast.dataset.beside = "";
  toast.style.cssText = `left: ${left}px; width: ${spot.offsetWidth}px; top: ${top}px; bottom: auto`;
  const free = bottom - top - toast.offsetHeight;
  toast.style.top = `${top + free / 2}px`;
  return free >= -12;
}

function standAboveFoot(toast: HTMLElement, page: HTMLElement | undefined) {
  const [foot, bar] = [findVisiblePart(page, "foot"), findVisiblePart(page, "bar")];
  const height = page && foot ? page.offsetHeight - layoutRectIn(page, foot).top : 0;
  toast.style.cssText = `--foot: ${height}px`;
  // over the title bar while the keyboard is open, as the button for the next step is right above the keyboard
  const keyboard = Number.parseFloat(getComputedStyle(toast).getPropertyValue("--keyboard")) || 0;
  if (page && bar && keyboard > height) toast.style.cssText = `top: ${layoutRectIn(page, bar).bottom - 48}px; bottom: auto`;
}

/** If a toast would hide the newest row of a chat, moves it to the top, below the notices there. */
function spareNewest(toast: HTMLElement, page: HTMLElement) {
  const lines = findVisiblePart(page, "lines");
  const list = lines?.parentElement;
  if (!lines || !list || list.getBoundingClientRect().bottom - lines.getBoundingClientRect().bottom > toast.offsetHeight + 14)
    return;
  const { top, bottom } = layoutRectIn(page, list);
  const free = bottom - top - 2 * toast.offsetHeight;
  if (free > 0) toast.style.cssText = `top: ${top + Math.min(free, 64)}px; bottom: auto`;
}

/** Moves a toast away from the control that was tapped, because its text is often about that control. */
function spareTapped(toast: HTMLElement) {
  const control = lastTapped();
  const frame = toast.offsetParent;
  if (!frame || !control?.isConnected || control.closest("[inert]")) return;
  const top = control.getBoundingClientRect().top - frame.getBoundingClientRect().top;
  const isHidden = toast.offsetTop < top + control.clientHeight && toast.offsetTop + toast.offsetHeight > top;
  if (isHidden && top > 2 * toast.offsetHeight) toast.style.cssText = `bottom: calc(100% - ${top - 8}px)`;
}

/** Puts a toast above the panel of a sheet or dialog. Without room there it stays where it was. */
function standAbovePanel(toast: HTMLElement, height: number) {
  const before = toast.style.cssText;
  toast.style.cssText = `--foot: ${height}px`;
  if (toast.offsetTop < 0) toast.style.cssText = before;
}

/** Calls `stand` now and whenever the panel above the page changes its size, as its content may come late. */
export function watchPanelSize(stand: () => void, life: AbortSignal) {
  let panel: HTMLElement | null | undefined;
  const growth = new ResizeObserver(() => look());
  const look = () => {
    stand();
    const next = panelIn(layersNow().at(-1));
    if (next === panel) return;
    growth.disconnect();
    panel = next;
    if (panel) growth.observe(panel);
  };
  if (life.aborted) return;
  look();
  life.addEventListener("abort", () => growth.disconnect());
}

/** Puts a toast where it hides nothing important: beside a room's host, above the bottom bar or a panel. */
export function placeToast(toast: HTMLElement) {
  const page = findVisiblePage();
  const panel = panelNow();
  const covers = (top: number, bottom: number) => toast.offsetTop < bottom && toast.offsetTop + toast.offsetHeight > top;
  const hidesPanel = () => panel && covers(panel.top, panel.bottom);
  if (page && standBesideHost(toast, page) && !hidesPanel()) return;
  delete toast.dataset.beside;
  standAboveFoot(toast, page);
  if (panel && hidesPanel()) standAbovePanel(toast, panel.below);
  else if (page && !panel) spareNewest(toast, page);
  const float = floatNow();
  if (float && covers(float.offsetTop, float.offsetTop + float.offsetHeight))
    toast.style.cssText = `bottom: calc(100% - ${float.offsetTop - 8}px)`;
  spareTapped(toast);
}

/** Minimum width of a notice in a title bar, in points. */
const minBarWidth = 250;

/** Moves a notice above a menu or other panel, so that a user who is about to choose does not tap it. */
function sparePanel(notice: HTMLElement) {
  const panel = panelNow();
  if (!panel || notice.offsetTop >= panel.bottom || notice.offsetTop + notice.offsetHeight <= panel.top) return;
  notice.style.top = "auto";
  notice.style.bottom = `${panel.below + 8}px`;
  if (notice.offsetTop < 0) notice.style.cssText = "top: calc(var(--top) + 7px)";
}

export function placeNotice(notice: HTMLElement) {
  standUnderTitle(notice);
  sparePanel(notice);
}

/** Puts a notice over a room's chat or the page's title, or below the title bar if there is no room. */
function standUnderTitle(notice: HTMLElement) {
  const page = findVisiblePage();
  const [chat, bar, spot] = [findVisiblePart(page, "chat"), findVisiblePart(page, "bar"), findVisiblePart(page, "notices")];
  delete notice.dataset.wide;
  if (page && chat) {
    notice.dataset.wide = "";
    notice.style.cssText = `top: ${layoutRectIn(page, chat).top}px`;
  } else if (page && bar) {
    const { top, bottom } = layoutRectIn(page, bar);
    const free = roomForTitle(page, bar);
    const [y, width] = free < minBarWidth ? [bottom + 8, 268] : [(top + bottom) / 2 - 21, Math.min(free, 320)];
    notice.style.cssText = `top: ${y}px; width: ${width}px`;
  } else if (page && spot) notice.style.cssText = `top: ${layoutRectIn(page, spot).bottom + 8}px`;
  else notice.style.cssText = "top: calc(var(--top) + 7px)";
}

/** Width that both sides of a title bar leave free in its middle. Tabs leave none. */
function roomForTitle(page: HTMLElement, { children: [left, title, right] }: HTMLElement) {
  if (!title || !right) return 0;
  const ends = [left?.lastElementChild, right.firstElementChild].map(
    (end) => end instanceof HTMLElement && layoutRectIn(page, end),
  );
  const [from, to] = [ends[0] ? ends[0].right : 0, ends[1] ? ends[1].left : page.offsetWidth];
  return 2 * Math.min(page.offsetWidth / 2 - from, to - page.offsetWidth / 2);
}

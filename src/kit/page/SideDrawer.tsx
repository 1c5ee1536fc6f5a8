import { runInAction } from "mobx";
import { observer } from "mobx-react-lite";
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { R } from "../../base/R";
import { Session } from "../../base/session/Session";
import { type Entry, registerScreen } from "../../toolkit/PageStack";
import { Spring } from "../../toolkit/spring";
import { stack } from "../../toolkit/stack";
import { watchPull } from "../../toolkit/watchPull";
import css from "./SideDrawer.module.css";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/drawer": { args: SideDrawer };
  }
}

/** From this speed on, in points a second, a swipe opens or closes by its direction alone. */
const fling = 365;

/** A panel at the left side of a page. A swipe from the page's edge opens it, one back closes it. */
export class SideDrawer {
  readonly width: number;
  readonly ground: Entry["ground"];
  #entry: Entry | undefined;
  #springs: Spring[] = [];
  /** How far a finger has pulled the panel out, also before the panel is drawn. Undefined without a finger. */
  #place: number | undefined;

  constructor(
    page: Entry,
    readonly draw: () => ReactNode,
    { width = 304, ground = "page" }: Partial<Pick<SideDrawer, "width" | "ground">> = {},
  ) {
    this.width = width;
    this.ground = ground;
    runInAction(() => (page.ownsEdge = true));
  }

  /** Visible width of the panel. */
  get value() {
    return this.#springs[0]?.value ?? 0;
  }

  open = () => {
    if (!this.#entry || this.#entry.ended) this.#entry = stack.open("/drawer", this) as Entry;
  };

  close = () => this.#entry?.close();

  /** A `ref` for the element from whose left edge the drawer is pulled. Taps and scrolls there still work. */
  edge = (handle: HTMLElement | null) => {
    if (!handle) return undefined;
    handle.style.touchAction = "pan-y";
    const mayStart = ({ clientX }: Touch) => Session.isLogined && clientX - handle.getBoundingClientRect().left < 20;
    return pullFor(this, { handle, mayStart });
  };

  hold = (place: number) => {
    this.open();
    this.#place = Math.max(0, Math.min(this.width, place));
    for (const spring of this.#springs) spring.hold(this.#place);
  };

  release = (speed: number) => {
    const { width } = this;
    const place = this.#place ?? width;
    this.#place = undefined;
    const opens = Math.abs(speed) >= fling ? speed > 0 : place >= width / 2;
    if (opens) this.slide(width, speed);
    else this.close();
  };

  /** Called with the springs of the drawer's elements, once these are drawn. */
  appear(springs: Spring[]) {
    this.#springs = springs;
    for (const spring of springs) spring.hold(this.#place ?? 0);
    if (this.#place === undefined) this.slide(this.width);
  }

  slide(aim: number, speed = 0) {
    for (const spring of this.#springs) spring.to(aim, speed);
  }
}

const pullFor = (drawer: SideDrawer, pull: Pick<Parameters<typeof watchPull>[0], "handle" | "both" | "mayStart">) => {
  const life = new AbortController();
  watchPull({ ...pull, along: "clientX", spring: drawer, onRelease: drawer.release }, life.signal);
  return () => life.abort();
};

const DrawerView = observer(function DrawerView({ model: entry }: { model: Entry<SideDrawer> }) {
  const { args: drawer, ended } = entry;
  const { width } = drawer;
  const box = useRef<HTMLDivElement>(null);
  const veil = useRef<HTMLButtonElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (!box.current || !veil.current || !panel.current) return;
    drawer.appear([
      new Spring(panel.current, (place) => ({ transform: `translateX(${place - width}px)` })),
      new Spring(veil.current, (place) => ({ opacity: place / width })),
    ]);
    return pullFor(drawer, { handle: box.current, both: true, mayStart: () => Session.isLogined });
  }, [drawer, width]);
  useLayoutEffect(() => {
    if (ended) drawer.slide(0);
  }, [drawer, ended]);
  return (
    <div ref={box} className={css.drawer}>
      <button ref={veil} type="button" className={css.veil} aria-label={R.string("base_close")} onClick={() => stack.back()} />
      <div ref={panel} className={css.panel} style={{ width }}>
        {drawer.draw()}
      </div>
    </div>
  );
});

function open(entry: Entry<SideDrawer>) {
  entry.ground = entry.args.ground;
  return entry;
}

registerScreen("/drawer", async () => ({ open, View: DrawerView }), { kind: "drawer" });

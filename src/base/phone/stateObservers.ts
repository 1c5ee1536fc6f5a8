import { action, observable } from "mobx";
import { setLang } from "../R";
import { Util } from "./Util";

/** How the phone is held, in degrees: 90 and 270 are on its side. */
export const orientationObserver = observable.box(0);

/** Follows what the user does with the phone: turns it, changes its language, looks at something else. */
export function watchPhone() {
  const held: ScreenOrientation | undefined = screen.orientation; // not every browser tells
  const turn = action(() => orientationObserver.set(held?.angle ?? 0));
  const speak = () => setLang(navigator.language.slice(0, 2));
  turn();
  speak();
  held?.addEventListener("change", turn);
  addEventListener("languagechange", speak);
  document.addEventListener("visibilitychange", () => (Util.appState = document.hidden ? "paused" : "resumed"));
}

import { action, observable } from "mobx";
import { setLang } from "../R";
import { Util } from "./Util";

/** The rotation of the screen in degrees; 90 and 270 are landscape. */
export const orientationObserver = observable.box(0);

/** Follows the phone's rotation, its language, and whether the page is visible. */
export function watchPhone() {
  const held: ScreenOrientation | undefined = screen.orientation; // missing in some browsers
  const turn = action(() => orientationObserver.set(held?.angle ?? 0));
  const speak = () => setLang(navigator.language.slice(0, 2));
  turn();
  speak();
  held?.addEventListener("change", turn);
  addEventListener("languagechange", speak);
  document.addEventListener("visibilitychange", () => (Util.appState = document.hidden ? "paused" : "resumed"));
}

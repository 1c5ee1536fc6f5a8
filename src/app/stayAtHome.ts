import { runInAction } from "mobx";
import { MainChannel } from "../base/phone/MainChannel";
import { stack } from "../toolkit/stack";

/** On the main tabs the back key of a phone app sends it to the background, where a room goes on. A browser's leads out of the page. */
export async function stayAtHome() {
  const [home] = stack.entries;
  if (!home || !(await MainChannel.canGoHome())) return;
  runInAction(() => (home.closesFirst = () => () => void MainChannel.backToHome()));
}

import { action, reaction } from "mobx";
import { MainChannel } from "../base/phone/MainChannel";
import { stack } from "../toolkit/stack";

/**
 * On the main tabs the back key of a phone app sends it to the background, where a room goes on. A browser's leads out of the page.
 * The tabs stand there anew after a move of the service.
 */
export async function minimizeOnBack() {
  if (!(await MainChannel.canGoHome())) return;
  const leave = () => () => void MainChannel.backToHome();
  reaction(
    () => stack.entries.filter(({ name }) => name === "/"),
    action((homes) => {
      for (const home of homes) home.closesFirst = leave;
    }),
    { fireImmediately: true },
  );
}

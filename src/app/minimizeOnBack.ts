import { action, reaction } from "mobx";
import { MainChannel } from "../base/phone/MainChannel";
import { stack } from "../toolkit/stack";

/**
 * On the main tabs the back key sends a phone app to the background, where a room goes on. In a browser it leaves the page.
 * Watches the stack, because a change of the service's domain opens the tabs again.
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

import { registerNative } from "./channel";
import { visitApp } from "./visitApp";

/** `address`: the page that plays the app. `onAway`: it has the screen, or gives it back. */
interface Options {
  address(app: "wechat" | "qq", state?: string): string;
  onAway(away: boolean): void;
}

/** WeChat and QQ on this phone. What they answer is heard before our app has the screen again. */
export function registerOutsideApps({ address, onAway }: Options) {
  const visit = (url: string, hear: (answer: unknown) => void) => visitApp(url, { onAway, hear });

  const ears = new Set<(answer: unknown) => void>();
  registerNative("wechat", {
    methods: {
      registerApp: () => true,
      isInstalled: () => true,
      sendAuth({ state }: { scope: string; state: string }) {
        visit(address("wechat", state), (answer) => {
          for (const tell of ears) tell(answer);
        });
        return true;
      },
    },
    listen(tell, life) {
      ears.add(tell);
      life.addEventListener("abort", () => ears.delete(tell), { once: true });
    },
  });
  registerNative("qq", {
    methods: {
      isInstalled: () => true,
      login: () => new Promise((answer) => visit(address("qq"), answer).then(() => answer(undefined))),
    },
  });
}

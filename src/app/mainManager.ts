import { getManager, registerManager } from "../base/managers";
import { toInt, toObject } from "../base/read";
import { appNavigatorObserver } from "../base/reports/appNavigatorObserver";
import { registerScreen } from "../toolkit/PageStack";
import { stack } from "../toolkit/stack";

declare module "../toolkit/PageStack" {
  interface Screens {
    "/message": { args: object };
    /** The dialog to verify an account. 1: binds this phone's number. 2: leads to the identity check. */
    "/auth": { args: { type: 1 | 2 }; gives: unknown };
  }
}

declare module "../base/managers" {
  interface MainManager {
    openImageAndPop(uid: number): void;
    sendGameMessage(uid: number, gameId: string): void;
    openMessageScreen(): PageResult;
    /** Resolves when the user has finished or given up. */
    openAuthDialog(options: { type: 1 | 2 }): PageResult;
    /** The index of the first page whose address begins with `prefix`, or -1. */
    appNavigatorObserverGetIndex(prefix: string): number;
    appNavigatorObserverTrackRoomOrigin(origin: string, options?: { vid?: number }): void;
  }
}

registerScreen("/message", () => import("./message/MessagePage"));
registerScreen("/auth", () => import("./auth/AuthDialog"), { kind: "dialog" });

const startsWith = (prefix: string) => (address: string) => address.startsWith(prefix);

registerManager("main", {
  openMessageScreen: () => stack.push("/message", {}),
  openAuthDialog: async ({ type }) => void (await stack.push("/auth", { type })),
  async sendGameMessage(uid, gameId) {
    const { Im } = await import("../link/im/Im");
    await Im.sendGameMessage(`${uid}`, gameId);
  },
  appNavigatorObserverGetIndex: (prefix) => appNavigatorObserver.getIndex(startsWith(prefix)),
  appNavigatorObserverTrackRoomOrigin: (origin, options) => appNavigatorObserver.trackRoomOrigin(origin, options),

  /** Goes back to the profile of this user if it is open. Otherwise the profile replaces the page on top. */
  openImageAndPop(uid) {
    const { entries, top } = stack;
    const at = entries.findLastIndex(({ name, args }) => `${name}` === "/image" && toInt(toObject(args).uid) === uid);
    if (at < 0) getManager("personaldata").openImageScreen(uid);
    for (const entry of at < 0 ? [top] : entries.slice(at + 1)) entry?.close();
  },
});

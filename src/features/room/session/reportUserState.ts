import { reaction } from "mobx";
import { getManager } from "../../../base/managers";
import { orientationObserver } from "../../../base/phone/stateObservers";
import { Util } from "../../../base/phone/Util";
import type { ChatRoomData } from "./ChatRoomData";

const switches = { report: false };
export const setReportUserState = (on: boolean) => void (switches.report = on);

/** Tells the matching service what a seated player does: whether he can be heard, plays on a turned phone, has left the app. */
export function reportUserState(room: ChatRoomData) {
  const isLandscape = () => orientationObserver.get() % 180 !== 0;
  const report = (active: 0 | 1) => {
    if (!switches.report || !room.isMic) return;
    getManager("premade").reportUserState({
      rid: room.rid,
      micState: room.voice.muted ? 0 : 1,
      playState: isLandscape() ? 1 : 0,
      screenState: Util.isAppActive ? 0 : 1,
      active,
    });
  };
  const options = { signal: room.life };
  reaction(isLandscape, () => report(0), options);
  reaction(
    () => Util.isAppActive,
    (active) => report(active ? 1 : 0),
    options,
  );
  reaction(
    () => room.config,
    () => report(0),
    options,
  );
}

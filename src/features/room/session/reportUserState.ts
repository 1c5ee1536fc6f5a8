import { action, observable, reaction } from "mobx";
import { getManager } from "../../../base/managers";
import { followTilt } from "../../../base/phone/followTilt";
import { orientationObserver } from "../../../base/phone/stateObservers";
import { Util } from "../../../base/phone/Util";
import type { ChatRoomData } from "./ChatRoomData";

const switches = observable({ report: false });
export const setReportUserState = action((on: boolean) => void (switches.report = on));

/** Tells the matching service whether a seated player can be heard, has turned his phone, or has left the app. */
export function reportUserState(room: ChatRoomData) {
  const isReported = () => switches.report && room.isMic;
  followTilt(isReported, room.life).catch(() => {}); // rejects when the user leaves the room
  const isLandscape = () => orientationObserver.get() % 180 !== 0;
  const report = (active: boolean) => {
    if (!isReported()) return;
    getManager("premade").reportUserState({
      rid: room.rid,
      micState: !room.voice.muted,
      playState: isLandscape(),
      screenState: !Util.isAppActive,
      active,
    });
  };
  const options = { signal: room.life };
  reaction(isLandscape, () => report(false), options);
  reaction(() => Util.isAppActive, report, options);
  reaction(
    () => room.config,
    () => report(false),
    options,
  );
}

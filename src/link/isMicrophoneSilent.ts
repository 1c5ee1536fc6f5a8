import { platform } from "../base/phone/platform";

/** Whether the engine warns of a silent microphone on an iPhone, where the user has probably not allowed it. */
export const isMicrophoneSilent = (type: string, code: number) => type === "onWarning" && code === 1031 && platform === "ios";

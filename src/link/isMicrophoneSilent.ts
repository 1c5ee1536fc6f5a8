import { platform } from "../base/phone/platform";

/** The voice engine warns that the microphone gives no sound. On an iPhone its user has most likely not allowed it. */
export const isMicrophoneSilent = (type: string, code: number) => type === "onWarning" && code === 1031 && platform === "ios";

import { platform } from "../base/phone/platform";

/**
 * Whether the voice engine warns that the microphone gives no sound. On an iPhone the user has most likely denied the
 * permission.
 */
export const isMicrophoneSilent = (type: string, code: number) => type === "onWarning" && code === 1031 && platform === "ios";

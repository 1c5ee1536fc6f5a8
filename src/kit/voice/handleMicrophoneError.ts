import { toInt, toObject } from "../../base/read";
import { AgoraError } from "../../link/AgoraError";
import { isMicrophoneSilent } from "../../link/isMicrophoneSilent";
import { Toast } from "../dialogs/Toast";
import { offerMicrophoneSettings } from "./offerMicrophoneSettings";

/**
 * Handles an event of the voice engine in a call or game: shows errors, and asks
 * for the microphone if it is not allowed. True if the user can't speak. Show him
 * as muted then, as his next tap on the button asks for the microphone again.
 */
export function handleMicrophoneError(
  type: string,
  message: unknown,
  question: Parameters<typeof offerMicrophoneSettings>[0],
): boolean {
  const code = toInt(toObject(message).code);
  const error = type === "onError" ? AgoraError[code] : undefined;
  if (error) Toast.show(error.message);
  const cannotSpeak = error !== undefined && error.level > 0;
  if (cannotSpeak || isMicrophoneSilent(type, code)) offerMicrophoneSettings(question);
  return cannotSpeak;
}

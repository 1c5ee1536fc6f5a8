import { toInt, toObject } from "../../base/read";
import { AgoraError } from "../../link/AgoraError";
import { isMicrophoneSilent } from "../../link/isMicrophoneSilent";
import { Toast } from "../dialogs/Toast";
import { checkMicrophone } from "./checkMicrophone";

/**
 * For what the voice engine tells in a call or a game: its user reads what is wrong, and is asked for his microphone.
 * True where he cannot speak: his button shows him silent then, and his next tap asks for it again.
 */
export function handleMicrophoneError(type: string, message: unknown, question: Parameters<typeof checkMicrophone>[0]): boolean {
  const code = toInt(toObject(message).code);
  const error = type === "onError" ? AgoraError[code] : undefined;
  if (error) Toast.show(error.message);
  const cannotSpeak = error !== undefined && error.level > 0;
  if (cannotSpeak || isMicrophoneSilent(type, code)) checkMicrophone(question);
  return cannotSpeak;
}

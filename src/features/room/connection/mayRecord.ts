import { Toast } from "../../../kit/Toast";
import { Agora } from "../../../link/Agora";
import { Permission } from "../../../link/Permissions";
import { R } from "../R";

let question: Promise<boolean> | undefined;

/** Whether the user lets us use the microphone. He is asked once, however many want to know. */
export function mayRecord(): Promise<boolean> {
  question ??= ask().finally(() => (question = undefined));
  return question;
}

async function ask() {
  const status = await Agora.getPermissionStatus(Permission.RecordAudio);
  if (status === "authorized" || (await Agora.requestPermission(Permission.RecordAudio))) return true;
  Toast.show(R.string("room_open_mic_per"));
  return false;
}

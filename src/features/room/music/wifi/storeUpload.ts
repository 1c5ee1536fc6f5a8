import { System } from "../../../../base/phone/System";
import { errorMessageOf } from "../../../../base/words/errorMessageOf";
import { deviceFiles } from "../../../../device/files";
import { Toast } from "../../../../kit/dialogs/Toast";
import { crc32 } from "../crc32";
import { R } from "../R";
import { saveSong } from "../songs";

const types = new Map([
  ["mp3", "audio/mpeg"],
  ["m4a", "audio/mp4"],
  ["aac", "audio/aac"],
  ["wav", "audio/wav"],
]);

/** Saves an uploaded song, or returns the reason why not. Replaces an earlier song of the same name. */
export async function storeUpload(name: string, file: Blob): Promise<string | undefined> {
  if (!name) return R.string("room_upload_name_not_empty");
  if (!name.includes(".")) return R.string("room_upload_not_sufix");
  const suffix = name.slice(name.lastIndexOf(".") + 1).toLowerCase();
  const type = types.get(suffix);
  if (!type) return R.string("room_only_upload_files") + [...types.keys()].join(", ");
  const id = crc32(name);
  const path = `${System.documentsDirectory}/${id}.${suffix}`;
  try {
    await deviceFiles.write(path, new Blob([file], { type }));
    await saveSong({ id, type: "local", name, path });
  } catch (error) {
    return errorMessageOf(error);
  }
  Toast.show(`${name} ${R.string("room_upload_completed")}`);
  return undefined;
}

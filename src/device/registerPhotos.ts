import { PlatformException, registerNative } from "./channel";
import { takeFile } from "./files";

/** Whether this is iOS, where downloads land among the files and only the share sheet leads to the photos. */
const isIos = globalThis.CSS?.supports("-webkit-touch-callout", "none");

/** Saves a picture to the photos. Rejects like any aborted work if the user cancels. */
async function saveToCameraRoll({ source }: { source: string }) {
  const picture = takeFile(source);
  if (!picture) throw new PlatformException("file", `There is no file ${source}`);
  const ending = picture.type.split("/")[1]?.replace("jpeg", "jpg") ?? "jpg";
  // biome-ignore lint/plugin: no more than a name
  const file = new File([picture], `${Date.now()}.${ending}`, { type: picture.type });
  if (isIos && navigator.canShare?.({ files: [file] })) return navigator.share({ files: [file] });
  const link = document.createElement("a");
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000); // the browser reads it after the click
}

export const registerPhotos = () => registerNative("image_picker", { methods: { saveToCameraRoll } });

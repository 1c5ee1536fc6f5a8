/** iOS puts a download among the files; only its share sheet leads to the photos. */
const isIos = globalThis.CSS?.supports("-webkit-touch-callout", "none");

/** Gives false when the user changes his mind. */
export async function saveToCameraRoll(picture: Blob): Promise<boolean> {
  const ending = picture.type.split("/")[1]?.replace("jpeg", "jpg") ?? "jpg";
  const file = new File([picture], `quorin-${Date.now()}.${ending}`, { type: picture.type });
  if (isIos && navigator.canShare?.({ files: [file] }))
    return navigator.share({ files: [file] }).then(
      () => true,
      (error) => {
        if (error.name === "AbortError") return false;
        throw error;
      },
    );
  const link = document.createElement("a");
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000); // the browser reads it after the click
  return true;
}

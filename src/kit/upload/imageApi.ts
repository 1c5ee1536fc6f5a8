/*
 * Sends one picture as a form upload to a signed address and turns the answer into a name and a
 * size with plain types.
 */
import type { RequestFields } from "../../../wire/requestSchema";
import type { UploadedImage } from "../../../wire/upload";
import { System } from "../../base/phone/System";
import { toInt, toObject, toText } from "../../base/read";
import { sendFile } from "../../base/requests/sendFile";
import { signedUrl } from "../../base/requests/signedUrl";
import { sessionTokenFor } from "../../base/requests/token";

/** Uploads a picture. `fields` tell what it is for. */
export async function uploadImage(
  file: Blob,
  fields: RequestFields["upload/image"],
  onProgress: (sent: number) => void,
  signal: AbortSignal,
): Promise<UploadedImage> {
  // Only the hook "editEmote" goes without the closing slash. The path must be final here, as the
  // address is signed with it and the token is then chosen for that address.
  const url = signedUrl(`${System.domain}upload/image${fields.hook === "editEmote" ? "" : "/"}`);
  const head = 'Content-Disposition: form-data; filename="image.jpg"\r\nContent-Type: image/jpeg';
  const seconds = 25; // 15 to send it, and 10 for the response
  const { data } = await sendFile(url, { fields, file, head }, { seconds, token: sessionTokenFor(url), onProgress, signal });
  const { name, width, height } = toObject(data);
  return { name: toText(name), width: toInt(width), height: toInt(height) };
}

import { type ImContent, imErrorCodes } from "../../../wire/im";
import { shrinkForSending } from "../shrinkForSending";

const beginnings = { GkXf: "audio/webm", T2dn: "audio/ogg", SUQz: "audio/mpeg", UklG: "audio/wav" };

/** A data URL for a voice message. Its type comes from the first bytes. */
export const voiceDataUrl = (base64: string) =>
  `data:${beginnings[base64.slice(0, 4) as keyof typeof beginnings] ?? "audio/mp4"};base64,${base64}`;

export const toDataUrl = (file: Blob) =>
  new Promise<string>((done, fail) => {
    const reader = new FileReader();
    reader.onload = () => done(reader.result as string);
    reader.onerror = () => fail(reader.error);
    reader.readAsDataURL(file);
  });

/** The greatest width of a thumbnail in pixels. Chats show pictures 120 points wide. */
const width = 240;

/** Shrinks a chosen picture, and makes its thumbnail for the chat. Animations get none, as it would not move. */
export async function preparePhoto(file: Blob): Promise<Required<Pick<ImContent, "imageUrl" | "thumb">>> {
  const picture = await shrinkForSending(file);
  const [imageUrl, thumb] = await Promise.all([toDataUrl(picture), picture === file ? "" : smallPicture(picture)]);
  return { imageUrl, thumb };
}

/** Makes the thumbnail. Empty if the picture cannot be read. */
async function smallPicture(file: Blob): Promise<string> {
  try {
    const picture = await createImageBitmap(file);
    const ratio = Math.min(2.5, Math.max(0.5, picture.width / picture.height));
    const wide = Math.min(picture.width, picture.height * ratio);
    const high = wide / ratio;
    const small = Math.min(width, wide);
    const canvas = new OffscreenCanvas(Math.ceil(small), Math.ceil(small / ratio));
    const paper = canvas.getContext("2d");
    if (!paper) return "";
    paper.fillStyle = "#fff"; // JPEG has no transparency
    paper.fillRect(0, 0, canvas.width, canvas.height);
    const [left, top] = [(picture.width - wide) / 2, (picture.height - high) / 2];
    paper.drawImage(picture, left, top, wide, high, 0, 0, canvas.width, canvas.height);
    picture.close();
    return toDataUrl(await canvas.convertToBlob({ type: "image/jpeg", quality: 0.7 }));
  } catch {
    return "";
  }
}

/** How long an upload may stall, in milliseconds. Browsers report a dead connection only after minutes. */
const stallTimeout = 60_000;

/** Uploads a file to the messaging service. Returns its path there, or an error code. */
export async function uploadMedia(
  address: string,
  token: string,
  carried: string,
  progress?: (percent: number) => void,
): Promise<string | number> {
  const file = await (await fetch(carried)).blob();
  return new Promise((done) => {
    const request = new XMLHttpRequest();
    const begun = performance.now();
    const wait = () => (request.timeout = performance.now() - begun + stallTimeout);
    wait();
    request.upload.onprogress = ({ loaded, total }) => {
      wait();
      progress?.(Math.floor((loaded / total) * 100));
    };
    request.onload = () => {
      const { status, responseText } = request;
      const willDo = status === 401 || status >= 500; // another attempt may succeed, as a restarted service gives a new token
      if (status === 200) done(responseText);
      else if (status === 413) done(imErrorCodes.tooLarge);
      else if (status === 415 && file.type.startsWith("image/")) done(imErrorCodes.damaged);
      else if (status === 415 || status === 429) done(imErrorCodes.unfit);
      else done(willDo ? imErrorCodes.noLine : imErrorCodes.unknownToken);
    };
    request.onerror = request.ontimeout = () => done(imErrorCodes.noLine);
    request.open("POST", `${address}im/media`);
    request.setRequestHeader("authorization", token);
    request.send(file);
  });
}

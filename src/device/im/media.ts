import { noLine } from "./Line";

const beginnings = { GkXf: "audio/webm", T2dn: "audio/ogg", SUQz: "audio/mpeg", UklG: "audio/wav" };

/** An address that carries a voice itself. Its bytes tell what they are. */
export const voiceAddress = (base64: string) =>
  `data:${beginnings[base64.slice(0, 4) as keyof typeof beginnings] ?? "audio/mp4"};base64,${base64}`;

export const carry = (file: Blob) =>
  new Promise<string>((done, fail) => {
    const reader = new FileReader();
    reader.onload = () => done(reader.result as string);
    reader.onerror = () => fail(reader.error);
    reader.readAsDataURL(file);
  });

const longest = 240;

/** What a chat shows before the whole picture is there; nothing when it cannot be read. */
export async function smallPicture(file: Blob): Promise<string> {
  try {
    const picture = await createImageBitmap(file);
    const scale = Math.min(1, longest / Math.max(picture.width, picture.height));
    const canvas = new OffscreenCanvas(Math.ceil(picture.width * scale), Math.ceil(picture.height * scale));
    canvas.getContext("2d")?.drawImage(picture, 0, 0, canvas.width, canvas.height);
    return carry(await canvas.convertToBlob({ type: "image/jpeg", quality: 0.7 }));
  } catch {
    return "";
  }
}

/** Gives the file its place at the messaging service: a path, or the code of what went wrong. */
export async function upload(
  address: string,
  token: string,
  carried: string,
  progress?: (percent: number) => void,
): Promise<string | number> {
  const file = await (await fetch(carried)).blob();
  return new Promise((done) => {
    const request = new XMLHttpRequest();
    request.upload.onprogress = ({ loaded, total }) => progress?.(Math.floor((loaded / total) * 100));
    request.onload = () => {
      const { status, responseText } = request;
      const willDo = status === 401 || status >= 500; // a service that began anew gives a new token in a moment
      done(status === 200 ? responseText : status === 413 ? 30016 : willDo ? noLine : 31004);
    };
    request.onerror = () => done(noLine);
    request.open("POST", `${address}im/media`);
    request.setRequestHeader("authorization", token);
    request.send(file);
  });
}

/** The URLs of pictures that this page has handed to the phone, by the paths of their files there. */
const own = new Map<string, string>();

export const rememberPictureUrl = (path: string, picture: Blob) => own.set(path, URL.createObjectURL(picture));

/** The URL of a message's picture. Pages cannot read the phone's files, so those have a `blob:` URL. */
export const pictureUrlOf = (address: string) =>
  /^(https?|data|blob):/.test(address) ? address : (own.get(address.replace("file://", "")) ?? "");

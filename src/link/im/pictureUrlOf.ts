/** Pictures that this page has handed to the phone, by the paths of their files there. */
const own = new Map<string, string>();

export const rememberPictureUrl = (path: string, picture: Blob) => own.set(path, URL.createObjectURL(picture));

/** Where a page finds a message's picture: the phone's own files are out of its reach. */
export const pictureUrlOf = (address: string) =>
  /^(https?|data|blob):/.test(address) ? address : (own.get(address.replace("file://", "")) ?? "");

import type { Questions } from "../../wire/questions";
import type { UploadedImage } from "../../wire/upload";
import type { Account } from "./accounts";
import { Shelf } from "./kept";

type Hook = Questions["upload/image"]["hook"];
type Take = (me: Account, image: UploadedImage) => void;

const takers = new Map<Hook, Take>();
/** By their uploader and path. */
const images = new Shelf<UploadedImage>("uploads");

/** Hears of pictures that were uploaded for this purpose, as their uploader names it. */
export const uploadedFor = (purpose: Hook, take: Take) => void takers.set(purpose, take);

export function takeUpload(purpose: Hook, me: Account, image: UploadedImage) {
  images.put(image, me.uid, image.name);
  takers.get(purpose)?.(me, image);
}

/** A picture that this very person has uploaded. */
export const ownImage = ({ uid }: Account, path: string): UploadedImage | undefined => images.get(uid, path);

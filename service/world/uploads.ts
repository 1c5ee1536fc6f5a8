import type { UploadedImage } from "../../wire/upload";
import type { Account } from "./accounts";

type Take = (me: Account, image: UploadedImage) => void;

const takers = new Map<string | undefined, Take>();

/** Hears of pictures that were uploaded for this purpose, as their uploader names it. */
export const uploadedFor = (purpose: string, take: Take) => void takers.set(purpose, take);

export const takeUpload = (purpose: string | undefined, me: Account, image: UploadedImage) => takers.get(purpose)?.(me, image);

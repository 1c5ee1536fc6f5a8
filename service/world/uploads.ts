/*
 * Stores each uploaded picture under its uploader and path, then hands it to the handler
 * registered for its purpose.
 */
import type { RequestFields } from "../../wire/requestSchema";
import type { UploadedImage } from "../../wire/upload";
import type { Account } from "./accounts";
import { DiskTable } from "./kept";

type Hook = RequestFields["upload/image"]["hook"];
type Take = (me: Account, image: UploadedImage) => void;

/**
 * One handler per purpose: registering another replaces the earlier one.
 */
const takers = new Map<Hook, Take>();
/** Uploaded pictures by uploader and path. */
const images = new DiskTable<UploadedImage>("uploads");

export const registerUploadHandler = (purpose: Hook, take: Take) => void takers.set(purpose, take);

export function handleUpload(purpose: Hook, me: Account, image: UploadedImage) {
  // Stored first, so that a handler can already find the picture through `ownImage`.
  images.put(image, me.uid, image.name);
  // Without a handler for the purpose, the picture is just stored.
  takers.get(purpose)?.(me, image);
}

/** A picture that this user has uploaded himself. */
export const ownImage = ({ uid }: Account, path: string): UploadedImage | undefined => images.get(uid, path);

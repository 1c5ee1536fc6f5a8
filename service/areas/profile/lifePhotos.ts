import { maxPhotos } from "../../../wire/profile";
import type { Account } from "../../world/accounts";
import { dropFile } from "../../world/files";
import { nextId, persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";

/** The photos on a user's profile: paths by their ids. */
const photos = persistentMap<number, Map<number, string>>("lifePhotos");

/** The photos on a user's profile, the oldest first. */
export const lifePhotos = (uid: number) =>
  [...(photos.get(uid) ?? [])].map(([id, path]) => ({ id, path })).sort((a, b) => a.id - b.id);

/** Adds a photo. Ignores a repeated upload after a lost response, as names are made from the content. */
export function addPhoto({ uid }: Account, path: string) {
  if (lifePhotos(uid).some((photo) => photo.path === path)) return;
  if (lifePhotos(uid).length >= maxPhotos) throw new Refusal(`形象照最多${maxPhotos}张`);
  photos.getOrCreateMap(uid).set(nextId("lifePhoto"), path);
}

export function removePhoto({ uid }: Account, id: number) {
  const path = photos.get(uid)?.get(id);
  if (path === undefined) throw new Refusal("照片不存在");
  photos.get(uid)?.delete(id);
  dropFile(path, uid);
}

export function forgetPhotos(me: Account) {
  for (const { id } of lifePhotos(me.uid)) removePhoto(me, id);
}

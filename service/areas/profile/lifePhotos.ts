import { mostPhotos } from "../../../wire/profile";
import type { Account } from "../../world/accounts";
import { dropFile } from "../../world/files";
import { nextId, persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";

/** Paths of pictures that somebody shows on his page, by their numbers. */
const photos = persistentMap<number, Map<number, string>>("lifePhotos");

/** In the order in which they came. */
export const lifePhotos = (uid: number) =>
  [...(photos.get(uid) ?? [])].map(([id, path]) => ({ id, path })).sort((a, b) => a.id - b.id);

/** A picture is named after what it shows. One that is there already comes again because its answer got lost. */
export function addPhoto({ uid }: Account, path: string) {
  if (lifePhotos(uid).some((photo) => photo.path === path)) return;
  if (lifePhotos(uid).length >= mostPhotos) throw new Refusal(`形象照最多${mostPhotos}张`);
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

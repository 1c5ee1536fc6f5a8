/*
 * Exchanges the user's own profile with the service. Loading splits the answer: the shared fields
 * go to `Session`, and the caller gets the photos and the review state. Saving writes to `Session`
 * only once the request has resolved, so a rejected edit leaves the old value there.
 */
import type { EditableProfileField } from "../../../../wire/profile";
import type { Serial } from "../../../../wire/requestSchema";
import { toInt, toItems, toObject, toSerial, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import { Session } from "../../../base/session/Session";

export type OwnProfile = Awaited<ReturnType<typeof loadOwnProfile>>;

/** Loads the user's own profile. Stores the fields that all pages show in `Session`, and returns the others. */
export async function loadOwnProfile(signal: AbortSignal) {
  // Must be read before the request: `setValues` is given the moment of the question, not that of
  // the answer.
  const asked = Session.moment;
  const sent = toObject(await ask("account/info", { signal }));
  const icon = toText(sent.icon);
  const texts = { name: toText(sent.name), icon, sign: toText(sent.sign), birthday: toText(sent.birthday) };
  await Session.setValues({ ...texts, job: toInt(sent.job), sex: toInt(sent.sex) }, asked);
  return {
    isReviewed: icon !== "" && toText(sent.tmp_icon) !== "",
    photos: toItems(sent.photos, ({ id, path }) => ({ id: toSerial(id), path: toText(path) })),
  };
}

export async function saveField(key: EditableProfileField, value: string) {
  await ask("account/edit", { form: { key, value } });
  await Session.setValue(key, value);
}

/**
 * A falsy id is sent as "0", so the form field is not left empty.
 */
export const deletePhoto = (id: Serial) => ask("photo/delete", { form: { id: id || "0" } });

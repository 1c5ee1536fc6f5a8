import { deployment } from "../../base/deployment";
import { toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

/** Asks where to upload a video, and for the fields to send with it. */
export async function loadUploadTarget(uuid: string) {
  const { host, params } = toObject(await ask("upload/videoToken", { form: { hook: deployment.videoHook, uuid } }));
  const fields = Object.entries(toObject(params)).map(([name, value]) => [name, toText(value) + (name === "key" ? ".mov" : "")]);
  return { host: toText(host), fields: Object.fromEntries(fields) as Record<string, string> };
}

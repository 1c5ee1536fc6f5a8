import { toInt, toItems, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

/** Questions that this service account can answer by itself. */
export const findQuestions = async (keyword: string, service: number, signal: AbortSignal) =>
  toItems(await ask("auto/list", { form: { keyword, service }, signal }), ({ id, subject }) => ({
    id: toInt(id),
    subject: toText(subject),
  }));

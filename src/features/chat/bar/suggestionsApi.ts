import { toInt, toItems, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

/** Finds questions that this service account answers automatically. */
export const findQuestions = async (keyword: string, service: number, signal: AbortSignal) =>
  toItems(await ask("auto/list", { form: { keyword, service }, signal }), ({ id, subject }) => ({
    id: toInt(id),
    subject: toText(subject),
  }));

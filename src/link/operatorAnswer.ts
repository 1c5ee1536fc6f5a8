import { toText } from "../base/read";

/** Two operators, two sets of codes. */
const choices: Record<string, "token" | "switch" | "cancel"> = {
  "8000": "token",
  "6668": "token",
  "-72932": "switch",
  "6669": "switch",
  "-72931": "cancel",
  "200020": "cancel",
  "6667": "cancel",
};

/** What the user chose on the operator's page. An unknown code is a failure of the operator, and has no choice. */
export function operatorAnswer(answer: Record<string, unknown> = {}) {
  const code = toText(answer.code ?? answer.resultCode);
  return { code, choice: choices[code], token: toText(answer.token) };
}

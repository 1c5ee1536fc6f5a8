import { toText } from "../base/read";

/** The user's choice by the operator's code. Two operators have different codes. */
const choices: Record<string, "token" | "switch" | "cancel"> = {
  "8000": "token",
  "6668": "token",
  "-72932": "switch",
  "6669": "switch",
  "-72931": "cancel",
  "200020": "cancel",
  "6667": "cancel",
};

/** Reads what the user chose on the operator's page. An unknown code is the operator's error, without a choice. */
export function readMobileOperatorLogin(answer: Record<string, unknown> = {}) {
  const code = toText(answer.code ?? answer.resultCode);
  return { code, choice: choices[code], token: toText(answer.token) };
}

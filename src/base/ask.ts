import { toMap } from "./read";
import { System } from "./System";
import { Xhr } from "./Xhr";

/** The login ended while we asked. The login sheet opens by itself, so nobody shows a text for it. */
export class LoginEnded extends Error {}

interface Question {
  /** With a form it is a POST, without one a GET. */
  form?: Record<string, string | number>;
  signal?: AbortSignal | undefined;
  /** How often to try before giving up. */
  tries?: number;
  /** Holds a quick answer back for 250 ms, so that a waiting sign does not flash. */
  optimize?: boolean;
}

/** The `data` of the service's answer. Throws an error with the text to show, and never on a list's behalf: read leniently. */
export async function ask(path: string, { form, signal, tries = 1, optimize = false }: Question = {}): Promise<unknown> {
  const url = System.domain + path;
  const options = { throwOnError: true, signal, optimize };
  const { value } = form ? await Xhr.postJson(url, form, { ...options, tryNum: tries }) : await Xhr.getJson(url, options);
  const { success, data } = toMap(value);
  if (success === false) throw new LoginEnded();
  return data;
}

import { toList } from "../../../base/read";
import type { UntrustedRoom } from "../session/configApi";

type IsValid = (value: unknown) => boolean;

const checks: { [Word in keyof UntrustedRoom]?: IsValid } = {
  list: Array.isArray,
  defends: (value) => toList(value).length > 0, // an empty list does not mean that the user has no levels
  admins: Array.isArray,
  wait: Array.isArray,
  waitForBoss: Array.isArray,
  match: (value) => typeof value === "object" && !Array.isArray(value),
  purview: (value) => typeof value === "string",
};

/** Drops invalid fields of a pushed state, which would hide those of a response that is still loading. */
export function dropInvalidFields(state: Partial<UntrustedRoom>): Partial<UntrustedRoom> {
  // `toObject` has replaced null by undefined
  const isValid = ([name, value]: [string, unknown]) =>
    value !== undefined && (checks[name as keyof UntrustedRoom]?.(value) ?? true);
  return Object.fromEntries(Object.entries(state).filter(isValid));
}

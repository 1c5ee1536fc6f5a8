export type FormFields = Record<string, string | number | boolean | readonly (number | string)[]>;

/** Encodes fields for a form or a URL: flags as 1 and 0, lists with commas. */
export const encodeForm = (form: FormFields) =>
  new URLSearchParams(
    Object.entries(form).map(([name, value]) => [name, `${typeof value === "boolean" ? Number(value) : value}`]),
  );

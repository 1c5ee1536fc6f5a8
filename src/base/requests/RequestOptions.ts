import type { ApiPath } from "../../../wire/replies";
import type { RequestFields, Serial } from "../../../wire/requestSchema";
import type { FormFields } from "./encodeForm";

interface Options {
  signal?: AbortSignal | undefined;
  tries?: number;
  /** The timeout for the whole response, in seconds. For requests with much to upload. */
  seconds?: number;
  /** Holds a quick response back for 250 ms, so that a loading sign does not flicker. */
  optimize?: boolean;
  /** Keeps the order of maps. JavaScript would sort keys like "10", so they come as "#10". */
  inOrder?: boolean;
}

/** A POST request if it has a `form`, else a GET request. */
export interface RequestOptions extends Options {
  form?: FormFields;
  query?: FormFields;
}

/** The fields of a request. A missing id must be sent as "0", because many services refuse an empty one. */
export type FormOf<At extends ApiPath> = At extends keyof RequestFields ? WithIds<RequestFields[At]> : Record<string, never>;
type WithIds<Fields> = {
  [Name in keyof Fields]: Fields[Name] extends Serial | undefined ? Exclude<Fields[Name], ""> : Fields[Name];
};

/** The last argument of `ask`. Each field goes into `query` or `form`, which may be left out if nothing in it is required. */
export type AskOptions<At extends ApiPath, InAddress extends keyof FormOf<At>> = Placed<FormOf<At>, InAddress>;

type Placed<Fields, InAddress extends keyof Fields> =
  Record<never, never> extends Others<Fields, InAddress>
    ? [question?: Options & { query?: Pick<Fields, InAddress>; form?: Others<Fields, InAddress> }]
    : [question: Options & { query?: Pick<Fields, InAddress>; form: Others<Fields, InAddress> }];

/** `Omit` for each member of a union. A plain `Omit` would keep only the fields that all of them have. */
type Others<Fields, InAddress> = Fields extends unknown ? Omit<Fields, InAddress & keyof Fields> : never;

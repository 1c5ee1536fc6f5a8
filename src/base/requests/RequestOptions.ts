import type { ApiPath } from "../../../wire/replies";
import type { RequestFields, Serial } from "../../../wire/requestSchema";
import type { FormFields } from "./encodeForm";

interface Options {
  signal?: AbortSignal | undefined;
  /** How often to try before giving up. */
  tries?: number;
  /** Until the whole answer is here: for what takes its time to be sent. */
  seconds?: number;
  /** Holds a quick answer back for 250 ms, so that a waiting sign does not flash. */
  optimize?: boolean;
  /** Maps keep the order in which they were sent: JavaScript would sort keys like "10", so they come as "#10". */
  inOrder?: boolean;
}

/** With a form it is a POST, without one a GET. */
export interface RequestOptions extends Options {
  form?: FormFields;
  query?: FormFields;
}

/** What a path is asked with. A missing id travels as "0": many services refuse an empty one. */
export type FormOf<At extends ApiPath> = At extends keyof RequestFields ? WithIds<RequestFields[At]> : Record<string, never>;
type WithIds<Fields> = {
  [Name in keyof Fields]: Fields[Name] extends Serial | undefined ? Exclude<Fields[Name], ""> : Fields[Name];
};

/** The last argument of `ask`. Each field stands in the address or in the form, which may be left out where nothing in it is needed. */
export type Asking<At extends ApiPath, InAddress extends keyof FormOf<At>> = Placed<FormOf<At>, InAddress>;

type Placed<Fields, InAddress extends keyof Fields> =
  Record<never, never> extends Others<Fields, InAddress>
    ? [question?: Options & { query?: Pick<Fields, InAddress>; form?: Others<Fields, InAddress> }]
    : [question: Options & { query?: Pick<Fields, InAddress>; form: Others<Fields, InAddress> }];

/** Of each path, where there are several: what only one of them knows is no field of both. */
type Others<Fields, InAddress> = Fields extends unknown ? Omit<Fields, InAddress & keyof Fields> : never;

import type { Questions } from "../../../wire/questions";
import type { Path } from "../../../wire/replies";
import type { Form } from "./written";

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
export interface Question extends Options {
  form?: Form;
  query?: Form;
}

/** What a path is asked with. One that is not declared yet takes anything. */
export type FormOf<At extends Path> = At extends keyof Questions ? Questions[At] : Form;

/** Each field stands in the address or in the form, which may only be left out where nothing in it is needed. */
type Placed<Fields, InAddress extends keyof Fields> = Fields extends Form
  ? string extends keyof Fields
    ? { query?: Fields; form?: Fields }
    : { query?: Pick<Fields, InAddress> } & (IsNeeded<Omit<Fields, InAddress>> extends true
        ? { form: Omit<Fields, InAddress> }
        : { form?: Omit<Fields, InAddress> })
  : never;

type IsNeeded<T> = Record<never, never> extends T ? false : true;

/** The last argument of `ask`: what the compiler knows of the path's question. */
export type Asking<At extends Path, InAddress extends keyof FormOf<At>> = Argument<Options & Placed<FormOf<At>, InAddress>>;
type Argument<T> = IsNeeded<T> extends true ? [question: T] : [question?: T];

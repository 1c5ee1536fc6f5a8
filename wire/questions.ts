import { cut } from "./cut";
import type { Path } from "./replies";

/**
 * The request fields of each path of the HTTP API. Each area adds its own:
 * `interface Questions extends QuestionsOf<typeof questions> {}`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: others add to it
export interface Questions {}

/** Reads a field as it was sent. Returns undefined for a value that our clients never send. */
export type Reader<T> = (sent: string) => T | undefined;

/** An optional field. An invalid value counts as missing. */
interface Maybe<T> {
  maybe: Reader<T>;
}

type Field = Reader<unknown> | Maybe<unknown>;
export type Asks = { [At in Path]?: Record<string, Field> };

type FieldsOf<Asked> = Partial<ValuesOf<Asked>> & Pick<ValuesOf<Asked>, NeededIn<Asked>>;
type ValuesOf<Asked> = { [Name in keyof Asked]: Asked[Name] extends Reader<infer T> | Maybe<infer T> ? T : never };
type NeededIn<Asked> = { [Name in keyof Asked]: Asked[Name] extends Maybe<unknown> ? never : Name }[keyof Asked];
export type QuestionsOf<Area extends () => Asks> = { [At in keyof ReturnType<Area>]: FieldsOf<ReturnType<Area>[At]> };

export const maybe = <T>(reader: Reader<T>): Maybe<T> => ({ maybe: reader });

export const number: Reader<number> = (sent) => (sent.trim() && Number.isFinite(Number(sent)) ? Number(sent) : undefined);

/** The id of a user, a room and such: a whole number from 1 on. */
export const id: Reader<number> = (sent) => (/^[1-9]\d{0,14}$/.test(sent) ? Number(sent) : undefined);

/** An id that outgrows JavaScript's exact numbers. So it stays a text, compared only with `===`. "": none. */
export type Serial = `${bigint}` | "";
export const serial: Reader<Serial> = (sent) =>
  /^([1-9]\d{0,18})?$/.test(sent) ? (sent as Serial) : sent === "0" ? "" : undefined;

/** Reads a list with commas, of at most `most` entries. One invalid entry makes the whole list invalid. */
const listOf =
  <T>(reader: Reader<T>) =>
  (most: number): Reader<readonly T[]> =>
  (sent) => {
    const read = sent ? sent.split(",", most + 1).map(reader) : [];
    return read.length <= most && read.every((one) => one !== undefined) ? read : undefined;
  };
export const ids = listOf(id);
export const serials = listOf(serial);

export const flag: Reader<boolean> = (sent) => (sent === "1" ? true : sent === "0" ? false : undefined);

/** Reads a text, and cuts it to `longest` characters. */
export const text =
  (longest: number): Reader<string> =>
  (sent) =>
    cut(sent, longest);

export const one =
  <const Word extends string>(...words: readonly Word[]): Reader<Word> =>
  (sent) =>
    words.find((word) => word === sent);

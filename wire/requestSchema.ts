import type { ApiPath } from "./replies";
import { truncateText } from "./truncateText";

/**
 * The request fields of each path of the HTTP API. Each area adds its own:
 * `interface RequestFields extends RequestFieldsOf<typeof questions> {}`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: each area adds to it
export interface RequestFields {}

/** Reads a field as it was sent. Returns undefined for a value that our clients never send. */
export type FieldParser<T> = (sent: string) => T | undefined;

/** An optional field. An invalid value counts as missing. */
interface Maybe<T> {
  maybe: FieldParser<T>;
}

type Field = FieldParser<unknown> | Maybe<unknown>;
export type RequestSchema = { [At in ApiPath]?: Record<string, Field> };

type FieldsOf<Asked> = Partial<ValuesOf<Asked>> & Pick<ValuesOf<Asked>, NeededIn<Asked>>;
type ValuesOf<Asked> = { [Name in keyof Asked]: Asked[Name] extends FieldParser<infer T> | Maybe<infer T> ? T : never };
type NeededIn<Asked> = { [Name in keyof Asked]: Asked[Name] extends Maybe<unknown> ? never : Name }[keyof Asked];
export type RequestFieldsOf<Area extends () => RequestSchema> = {
  [At in keyof ReturnType<Area>]: FieldsOf<ReturnType<Area>[At]>;
};

export const optionalField = <T>(reader: FieldParser<T>): Maybe<T> => ({ maybe: reader });

export const number: FieldParser<number> = (sent) => (sent.trim() && Number.isFinite(Number(sent)) ? Number(sent) : undefined);

/** The id of a user, a room and such: a whole number from 1 on. */
export const id: FieldParser<number> = (sent) => (/^[1-9]\d{0,14}$/.test(sent) ? Number(sent) : undefined);

/** An id that outgrows JavaScript's exact numbers. So it stays a text, compared only with `===`. "": none. */
export type Serial = `${bigint}` | "";
export const serial: FieldParser<Serial> = (sent) =>
  /^([1-9]\d{0,18})?$/.test(sent) ? (sent as Serial) : sent === "0" ? "" : undefined;

/** Reads a list with commas, of at most `maxCount` entries. One invalid entry makes the whole list invalid. */
const listOf =
  <T>(reader: FieldParser<T>) =>
  (maxCount: number): FieldParser<readonly T[]> =>
  (sent) => {
    const read = sent ? sent.split(",", maxCount + 1).map(reader) : [];
    return read.length <= maxCount && read.every((one) => one !== undefined) ? read : undefined;
  };
export const ids = listOf(id);
export const serials = listOf(serial);

export const flag: FieldParser<boolean> = (sent) => (sent === "1" ? true : sent === "0" ? false : undefined);

/** Reads a text, and cuts it to `maxLength` characters. */
export const text =
  (maxLength: number): FieldParser<string> =>
  (sent) =>
    truncateText(sent, maxLength);

export const enumOf =
  <const Word extends string>(...words: readonly Word[]): FieldParser<Word> =>
  (sent) =>
    words.find((word) => word === sent);

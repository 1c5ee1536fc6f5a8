/** What nobody caught, as texts. */
export interface CrashReport {
  exception: string;
  /** "null" where there is none. */
  stackTrace: string;
}

/** The beginning tells what happened and the end where. Between them may stand a message of any length. */
const cut = (text: string, longest: number) =>
  text.length > longest ? `${text.slice(0, 1000)}\n…\n${text.slice(1003 - longest)}` : text;

/** As much as a page may send while it closes: 64 KB, in which a Chinese sign takes nine bytes. */
export const shortened = ({ exception = "", stackTrace = "" }: Partial<CrashReport>): CrashReport => ({
  exception: cut(exception, 2000),
  stackTrace: cut(stackTrace, 5000),
});

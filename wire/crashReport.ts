/** What nobody caught, as texts. */
export interface CrashReport {
  exception: string;
  /** "null" where there is none. */
  stackTrace: string;
  /** Of the app. */
  version: string;
  /** The path of its entry script, which each build names anew. */
  build: string;
}

/** The beginning tells what happened and the end where. Between them may stand a message of any length. */
const cut = (text: string, longest: number) =>
  text.length > longest ? `${text.slice(0, 1000)}\n…\n${text.slice(1003 - longest)}` : text;

/** As much as a page may send while it closes: 64 KB, in which a Chinese sign takes nine bytes. */
export const shortened = ({ exception = "", stackTrace = "", version = "", build = "" }: Partial<CrashReport>): CrashReport => ({
  exception: cut(exception, 2000),
  stackTrace: cut(stackTrace, 5000),
  version: version.slice(0, 20),
  build: build.slice(0, 100),
});

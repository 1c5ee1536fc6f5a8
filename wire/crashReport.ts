/** An uncaught error, as texts. */
export interface CrashReport {
  exception: string;
  /** The stack trace, or "null" if the error has none. */
  stackTrace: string;
  /** The app's version. */
  version: string;
  /** The path of the entry script, whose name changes with each build. */
  build: string;
}

/** Keeps the beginning, which says what happened, and the end, which says where. */
const cut = (text: string, maxLength: number) =>
  text.length > maxLength ? `${text.slice(0, 1000)}\n…\n${text.slice(1003 - maxLength)}` : text;

/** Fits a report into the 64 KB that a closing page may send. An encoded Chinese character takes nine bytes. */
export const shortenCrashReport = ({
  exception = "",
  stackTrace = "",
  version = "",
  build = "",
}: Partial<CrashReport>): CrashReport => ({
  exception: cut(exception, 2000),
  stackTrace: cut(stackTrace, 5000),
  version: version.slice(0, 20),
  build: build.slice(0, 100),
});

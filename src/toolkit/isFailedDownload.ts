/** The messages of Chromium, Firefox and WebKit (two) for a script, and of Vite for a style. */
const messages = /dynamically imported module|Importing a module script failed|valid JavaScript MIME type|Unable to preload CSS/i;

/** Whether an `import()` failed because a file could not be downloaded, and not because of an error in its code. */
export const isFailedDownload = (error: unknown) => error instanceof Error && messages.test(error.message);

import "fake-indexeddb/auto";

// Node.js 20 hands errors that nobody caught to the process only
globalThis.reportError ??= (error) => console.error(error);

/** The build that this page runs, by the path of its entry script; empty outside of a page. */
export const ownBuild = () => {
  const entry = globalThis.document?.querySelector<HTMLScriptElement>("script[type=module][src]");
  return entry ? new URL(entry.src).pathname : "";
};

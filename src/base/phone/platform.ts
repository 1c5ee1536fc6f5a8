/**
 * Decides every platform branch, and is what requests say. "ios" is an app out of Apple's store, where coins are bought in that
 * store alone: it opens the client with `?platform=ios`. A browser pays on the web, an iPhone's too, so it is "android" everywhere.
 */
export const platform: "android" | "ios" =
  new URLSearchParams(globalThis.location?.search).get("platform") === "ios" ? "ios" : "android";

/** Two people on one machine: each `?device=` of one browser has a storage of its own. */
export const device = (new URLSearchParams(globalThis.location?.search).get("device") ?? "1").replace(/\W/g, "");

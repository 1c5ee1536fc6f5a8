/** Decides every platform branch. Tests open the other one with `?platform=ios`. */
export const platform: "android" | "ios" =
  new URLSearchParams(globalThis.location?.search).get("platform") === "ios" ? "ios" : "android";

/** Two people on one machine: each `?device=` of one browser has a storage of its own. */
export const device = (new URLSearchParams(globalThis.location?.search).get("device") ?? "1").replace(/\W/g, "");

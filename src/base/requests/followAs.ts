import { mayCarryToken } from "./token";

/**
 * Asks once more what a host of ours has sent elsewhere. Browsers hide where that is, so they follow it by themselves: first only
 * within that host, with the token; then anywhere, without it. Another host of ours is asked again, and told who asks.
 */
export async function followAs(url: string, request: RequestInit, headers: Headers): Promise<Response> {
  const near = await fetch(url, { ...request, mode: "same-origin" }).catch(() => undefined);
  if (near) return near;
  const token = headers.get("user-token") ?? "";
  headers.delete("user-token");
  const far = await fetch(url, request);
  if (!mayCarryToken(far.url)) return far;
  headers.set("user-token", token);
  return fetch(far.url, { ...request, redirect: "manual" });
}

import { setTimeout as sleep } from "node:timers/promises";
import type { HttpBindings } from "@hono/node-server";
import { RESPONSE_ALREADY_SENT } from "@hono/node-server/utils/response";
import type { MiddlewareHandler } from "hono";
import { toGbk } from "./toGbk";

/** A simulated fault in the next responses of a path. */
export interface Fault {
  /** The beginning of the path, without a slash before it: `account/sync`, `log./qz`. */
  path: string;
  /**
   * What is sent instead: a status code, the real response in GBK or cut off in the middle, or text that is not JSON. If
   * undefined, the real response is only delayed.
   */
  answer?: "gbk" | "cut" | "text" | number;
  /** The target of a redirect. */
  to?: string;
  /** In milliseconds. */
  delay?: number;
  times: number;
}

export const faults: Fault[] = [];

export const simulateFaults: MiddlewareHandler = async (c, next) => {
  const fault = faults.find(({ path }) => c.req.path.startsWith(`/${path}`));
  if (!fault || c.req.method === "OPTIONS" || c.req.path.startsWith("/control")) return next();
  if (--fault.times < 1) faults.splice(faults.indexOf(fault), 1);
  if (fault.delay) await sleep(fault.delay);
  if (typeof fault.answer === "number") return c.body(null, fault.answer as 500, fault.to ? { location: fault.to } : {});
  if (fault.answer === "text") return c.text("系统繁忙，请稍后再试");

  await next();
  if (fault.answer === "gbk") {
    const type = `${c.res.headers.get("content-type")?.split(";")[0]}; charset=gbk`;
    c.res = new Response(toGbk(await c.res.text()), { headers: { "content-type": type } });
  }
  if (fault.answer === "cut") {
    const { outgoing } = c.env as HttpBindings;
    const whole = new Uint8Array(await c.res.arrayBuffer());
    outgoing.writeHead(200, { ...Object.fromEntries(c.res.headers), "content-length": whole.length });
    outgoing.write(whole.subarray(0, whole.length / 2), () => outgoing.destroy());
    c.res = RESPONSE_ALREADY_SENT;
  }
};

import { Hono } from "hono";
import { type Account, accounts } from "../world/accounts";
import { checkSignature } from "./signature";

/** What a question of the HTTP API brings. */
export interface Asked<Me = Account> {
  /** The account of the token that it came with. */
  me: Me;
  query: Record<string, string>;
  form: Record<string, string>;
  files: Record<string, File>;
  /** The device's own id, as the client names it. */
  device: string;
}

/** Refuses with a text for the user. */
export class Refusal extends Error {}

type Answer<Me> = (asked: Asked<Me>) => unknown;

export const http = new Hono();

/** The local service answers no longer than its tests wish: set from the control interface. */
export const faults: { path: RegExp; answer: "gbk" | "text" | "cut" | number; delay?: number; times: number }[] = [];

function answerAt<Me>(path: string, guests: boolean, answer: Answer<Me>) {
  http.on(["GET", "POST"], [`/${path}`, `/${path.replace(/\/$/, "")}/`], async (c) => {
    const url = new URL(c.req.url);
    const query = Object.fromEntries(url.searchParams);
    const token = c.req.header("user-token");
    const me = accounts.byToken(token);
    const say = (reply: object) => c.json(reply);
    if (!checkSignature(query)) return say({ success: false, msg: "签名错误" });
    if (token && !me) c.header("user-status", ascii({ status: 403, msg: "登录已失效，请重新登录" }));
    if (!me && !guests) {
      c.header("user-status", ascii({ status: 403, msg: "请先登录" }));
      return say({ success: false, msg: "请先登录" });
    }
    const body = c.req.method === "POST" ? await c.req.parseBody() : {};
    const form: Record<string, string> = {};
    const files: Record<string, File> = {};
    for (const [name, value] of Object.entries(body)) {
      if (typeof value === "string") form[name] = value;
      else if (value instanceof File) files[name] = value;
    }
    const device = decodeURIComponent(c.req.header("user-tag") ?? "");
    try {
      return say({ success: true, msg: "", data: (await answer({ me: me as Me, query, form, files, device })) ?? null });
    } catch (error) {
      if (error instanceof Refusal) return say({ success: false, msg: error.message });
      throw error;
    }
  });
}

/** Answers a path for whoever is logged in. What `answer` gives is the reply's `data`. */
export const api = (path: string, answer: Answer<Account>) => answerAt(path, false, answer);

/** Answers everybody; `me` is undefined for guests. */
export const openApi = (path: string, answer: Answer<Account | undefined>) => answerAt(path, true, answer);

/** Headers carry ASCII only. */
const ascii = (value: object) =>
  JSON.stringify(value).replace(/[^ -~]/g, (char) => `\\u${char.charCodeAt(0).toString(16).padStart(4, "0")}`);

import { METHOD_NAME_ALL, type Router } from "hono/router";
import { RegExpRouter } from "hono/router/reg-exp-router";
import { SmartRouter } from "hono/router/smart-router";
import { TrieRouter } from "hono/router/trie-router";

/** Ranks a path segment: a name, a parameter with a pattern, any parameter, the rest with a pattern, any rest. */
function rank(part: string) {
  if (part === "*") return 4;
  if (part[0] !== ":") return `0${part}`;
  if (part.includes("{.")) return 3;
  return part.includes("{") ? 1 : 2;
}

/** The form of a path. Two paths of the same form would match the same requests. */
const formOf = (path: string) => path.split("/").map(rank).join("/");

/**
 * A router that prefers the more specific of two matching paths, in any order: `/gift/:file` before `/:path{.+}`. Middleware
 * (`httpApp.use`) runs first.
 */
export class SpecificFirstRouter<Handler> implements Router<Handler> {
  readonly name = "SpecificFirst";
  readonly #router = new SmartRouter<Handler>({ routers: [new RegExpRouter(), new TrieRouter()] });
  readonly #answers = new Map<string, Parameters<Router<Handler>["add"]>>();
  #isOpen = false;

  add(method: string, path: string, handler: Handler) {
    if (method === METHOD_NAME_ALL) return this.#router.add(method, path, handler);
    const form = `${formOf(path)} ${method}`;
    if (this.#isOpen) throw new Error(`${method} ${path} was registered after the first request, and would never be called`);
    if (this.#answers.has(form)) throw new Error(`Two handlers for ${method} ${path}: one of them would never be called`);
    this.#answers.set(form, [method, path, handler]);
  }

  match(method: string, path: string) {
    if (!this.#isOpen)
      for (const [, answer] of [...this.#answers].sort(([a], [b]) => (a < b ? -1 : 1))) this.#router.add(...answer);
    this.#isOpen = true;
    return this.#router.match(method, path);
  }
}

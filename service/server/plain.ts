import contract from "./contract.txt?raw";
import type { http } from "./http";

type Answering = typeof http.fetch;

/** All paths that a company's service has, an area a line. What else ours answers only makes the client better. */
const paths = new Set(
  contract
    .trim()
    .split("\n")
    .flatMap((line) => {
      const [area, ...names] = line.split(" ");
      return names.map((name) => `${area}/${name}`);
    }),
);
/** Fields that do so, as docs/real-service.md says. */
const ownFields: Record<string, string[]> = {
  "account/cancelstatus": ["obstacles"],
  "account/money": ["more"],
  "account/profile": ["field"],
  "game/join": ["calling"],
  "money/info": ["until"],
  "order/info": ["outcome"],
  "pay/create": ["final", "known"],
  "pay/restoreIap": ["products"],
  "pay/return": ["final"],
  "pay/token": ["id"],
  "upload/videoToken": ["cover"],
};
/** Every service sends these as numbers. */
const counts = ["display", "more", "num", "ok"];

/** Many services keep texts alone, tell an empty map from an empty list by nothing, and leave out what they don't have. */
const plain = (path: string) => (key: string, value: unknown) => {
  if (value === null || ownFields[path]?.includes(key)) return undefined;
  if (typeof value === "number" && !counts.includes(key)) return `${value}`;
  return typeof value === "object" && !Object.keys(value).length ? [] : value;
};

/** What only our service reads of a question: others' statements have no pages. */
async function withoutOwn(request: Request, path: string) {
  if (path === "account/money") return new Request(request.url.replace(/&page=\d+/, ""), { headers: request.headers });
  if (!request.headers.get("content-type")?.startsWith("application/x-www-form-urlencoded")) return request;
  const form = new URLSearchParams(await request.text());
  form.delete("once");
  return new Request(request.url, { method: request.method, headers: request.headers, body: `${form}` });
}

/**
 * Whether this service answers so. Then it also pushes each thing once, at once, and tells nobody unasked how things stand; else it
 * waits for slow phones, and says again what one may have missed.
 */
export let isPlain = false;
export const bePlain = () => void (isPlain = true);

/** Answers the client as a service does that keeps to the contract and brings nothing beyond it. */
export const plainly =
  (answer: Answering): Answering =>
  async (request, ...more) => {
    const { pathname, search, searchParams } = new URL(request.url);
    const path = pathname.replace(/^\/|\/$|&.*/g, ""); // one path has its page in it
    if (!searchParams.has("_sign")) return answer(request, ...more);
    if (!paths.has(path)) return new Response(null, { status: 404 });
    if (request.method === "GET" && pathname.endsWith("/"))
      return new Response(null, { status: 301, headers: { location: pathname.slice(0, -1) + search } }); // as gateways tidy addresses
    const given = await answer(await withoutOwn(request, path), ...more);
    if (given.headers.get("content-type") !== "application/json") return given;
    const text = await given.text();
    const { extra } = JSON.parse(text); // the phone sends it on as it was written
    return new Response(JSON.stringify({ ...JSON.parse(text, plain(path)), extra }), given);
  };

import { Refusal } from "../world/Refusal";
import { withNumericSerials } from "../world/serials";
import contract from "./contract.txt?raw";
import type { httpApp } from "./httpApp";
import { parseContractRow } from "./parseContractRow";

type Answering = typeof httpApp.fetch;

/** The places of fields that other services may lack, by path. A "?" marks those of the request. */
const lacking = new Map(
  contract.split("\n").flatMap((line) => {
    const [path = "", ...fields] = parseContractRow(line.replace(/^\w+\.\//, ""));
    return path.startsWith("+")
      ? []
      : [[path, fields.flatMap((field) => (field.startsWith("+") ? field.slice(1) : []))] as const];
  }),
);
/**
 * Signed requests that do not belong to the API: the agreement, the check whether a service has moved, and reports of which
 * companions were shown.
 */
const besides = ["help/protocol", "storage/blank.png", ""];
/** Fields that every service sends as numbers. */
const counts = ["display", "more", "num", "ok"];

/** Changes values as many services send them: numbers as strings, empty objects as empty arrays, and no fields for `null`. */
function plain(key: string, value: unknown) {
  if (value === null) return undefined;
  if (typeof value === "number" && !counts.includes(key)) return `${value}`;
  return typeof value === "object" && !Object.keys(value).length ? [] : value;
}

/** Removes the field at this place, in each item of a list. "*" stands for every key of a record. */
function removeField(response: unknown, place: string[]) {
  const [name = "", ...inside] = place;
  const fields = Object(response);
  if (Array.isArray(response)) for (const item of response) removeField(item, place);
  else if (name === "*") for (const value of Object.values(fields)) removeField(value, inside);
  else if (inside.length) removeField(fields[name], inside);
  else delete fields[name];
}

/** Removes the fields of a request that only this service knows. */
async function withoutOwn(request: Request, path: string) {
  const { method, headers } = request;
  const isForm = headers.get("content-type")?.startsWith("application/x-www-form-urlencoded");
  if (method === "POST" && !isForm) return request;
  const url = new URL(request.url);
  const form = new URLSearchParams(isForm ? await request.text() : "");
  const own = lacking.get(path)?.flatMap((field) => (field.startsWith("?") ? field.slice(1) : [])) ?? [];
  for (const name of ["once", ...own]) for (const fields of [url.searchParams, form]) fields.delete(name);
  return new Request(url, { method, headers, ...(isForm && { body: `${form}` }) });
}

/**
 * Whether the service offers only what the contract says. It then pushes each message once, without waiting for slow phones,
 * and sends no reminders.
 */
export let isContractOnly = false;
export const keepToContract = () => void (isContractOnly = true);

/** The fields with strings in the `params` of a purchase, by its type. All others are numbers. */
const texts: Record<string, string[]> = {
  "chat-gift": ["ctype"],
  "group-package": ["desc", "type"],
  guard: ["uids", "positions", "cid", "duction_money"],
  order: ["id", "target_account"],
  "order-more": ["target_account"],
  "order-send": ["id", "target_account"],
  package: ["uids", "positions", "ctype"],
  recharge: ["type"],
  "shop-buy": ["type"],
  title: ["ctype"],
  "wolf-role": ["role"],
};

/** Refuses a string in place of a number, and a number in place of a string, as many services do. */
export function checkParamTypesByContract(type: string, params: string) {
  if (!isContractOnly) return;
  const sent: object = JSON.parse(params);
  const named = texts["defend" in sent && type === "package" ? "guard" : type] ?? [];
  const odd = Object.entries(sent).find(([name, value]) => typeof value !== (named.includes(name) ? "string" : "number"));
  if (odd) throw new Refusal("请求有误，请重新打开页面后再试", { field: `params.${odd[0]}` });
}

/** Makes the service respond like one that keeps to the contract and offers nothing beyond it. */
export const answerByContract =
  (answer: Answering): Answering =>
  async (request, ...more) => {
    const { pathname, search, searchParams } = new URL(request.url);
    const path = pathname.replace(/^\/|\/$|&.*/g, ""); // one path contains the page number
    if (!searchParams.has("_sign") || besides.includes(path)) return answer(request, ...more);
    if (!lacking.has(path)) return new Response(null, { status: 404 });
    if (request.method === "GET" && pathname.endsWith("/"))
      return new Response(null, { status: 301, headers: { location: pathname.slice(0, -1) + search } }); // as some gateways do
    const given = await answer(await withoutOwn(request, path), ...more);
    if (given.headers.get("content-type") !== "application/json") return given;
    const response = (await given.json()) as { extra?: unknown };
    for (const field of lacking.get(path) ?? []) removeField(response, field.split("."));
    const { extra } = response; // clients pass `extra` on unchanged, so its types must stay
    return new Response(withNumericSerials(JSON.stringify({ ...JSON.parse(JSON.stringify(response), plain), extra })), given);
  };

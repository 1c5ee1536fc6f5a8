import { createServer, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { afterAll, beforeAll, beforeEach, expect, test } from "vitest";
import { eventCenter } from "../events";
import { Config } from "../phone/Config";
import { Session } from "../session/Session";
import { Xhr, type XhrResponse } from "./Xhr";
import { XhrError } from "./XhrError";

const ended = { "user-status": '{"status":403}' };
const sent: { path: string; token: string | undefined; form: string }[] = [];
let answer: (reply: ServerResponse) => unknown;
let port = 0;
let needed = 0;

const server = createServer(async (request, reply) => {
  let form = "";
  for await (const part of request) form += part;
  sent.push({ path: request.url ?? "", token: request.headers["user-token"] as string | undefined, form });
  answer(reply);
});
const address = (path = "", host = "api.quorin.localhost") => `http://${host}:${port}/${path}`;
const say =
  (status: number, body: string | Uint8Array, headers = {}) =>
  (reply: ServerResponse) =>
    reply.writeHead(status, headers).end(body);

beforeAll(async () => {
  await Config.init();
  await new Promise<void>((ready) => server.listen(0, ready));
  port = (server.address() as AddressInfo).port;
  eventCenter.addPermanentListener("System.Need.Login", () => needed++);
});
afterAll(() => void server.close());
beforeEach(async () => {
  await Session.setValues({ uid: 7, token: "first" });
  sent.length = needed = 0;
});

const outcome = (result: Promise<XhrResponse>) =>
  result.then(
    ({ value, error }) => (error ? `gives ${error.code}` : JSON.stringify(value)),
    (error) => (error instanceof XhrError ? `throws ${error.code}: ${error}` : error),
  );

const over = '{"success":false,"msg":""}';
const refused = '{"success":false,"msg":"余额不足"}';
const refusedOtherwise = '{"success":false,"message":"邀请已过期"}';
const gbk = Uint8Array.from([0x22, 0xc4, 0xe3, 0xba, 0xc3, 0x22]);
test.each([
  ["a cut connection", (reply: ServerResponse) => reply.destroy(), "throws Conn: 服务器连接失败", "gives Conn", true],
  ["a forbidden page", say(403, ""), "throws Forbidden: 服务器访问被限制", "gives Forbidden", true],
  ["any other status", say(201, "{}"), "throws HttpStatus: 服务器返回状态码错误", "gives HttpStatus", true],
  ["an ended login", say(200, "{}", ended), over, over, false],
  ["an ended login under a bad status", say(500, "", ended), "throws HttpStatus: 服务器返回状态码错误", over, true],
  ["a broken header", say(200, "[1]", { "user-status": "[403" }), "[1]", "[1]", true],
  ["no JSON", say(200, "<html>"), "throws Json: 服务器返回数据异常", "gives Json", true],
  ["a refusal", say(200, refused), "throws Api: 余额不足", refused, true],
  ["a refusal with its text in `message`", say(200, refusedOtherwise), "throws Api: 邀请已过期", refusedOtherwise, true],
  ["bytes that are no UTF-8", say(200, gbk), "throws Encoding: 数据编码无法解析", "gives Encoding", true],
  ["a success", say(200, '{"success":true,"data":[]}'), '{"success":true,"data":[]}', '{"success":true,"data":[]}', true],
])("%s, with and without throwing", async (_, reply, throwing, giving, staysIn) => {
  answer = reply;
  expect(await outcome(Xhr.getJson(address(), { throwOnError: true }))).toBe(throwing);
  expect(await outcome(Xhr.postJson(address(), {}, { throwOnError: true }))).toBe(throwing);
  expect([Session.isLogined, needed > 0]).toEqual([staysIn, !staysIn]);
  expect(await outcome(Xhr.getJson(address()))).toBe(giving);
  expect(await outcome(Xhr.postJson(address(), {}))).toBe(giving);
});

test("a response that names GBK is decoded as GBK", async () => {
  answer = say(200, gbk, { "content-type": "application/json; charset=GB2312" });
  expect(await outcome(Xhr.getJson(address()))).toBe('"你好"');
});

test("only the throwing mode tries again, and rejects with the last failure", async () => {
  let tries = 0;
  answer = (reply) => say(++tries % 3 ? 500 : 403, "")(reply);
  expect(await outcome(Xhr.postJson(address(), {}, { tryNum: 3, delay: 1, throwOnError: true }))).toMatch("throws Forbidden");
  expect(await outcome(Xhr.postJson(address(), {}, { tryNum: 3, delay: 1 }))).toBe("gives HttpStatus");
  expect(sent).toHaveLength(4);
});

test("a response that takes too long is a time-out, and an aborted request rejects with the signal's reason", async () => {
  answer = (reply) => reply.writeHead(200).write("{");
  expect(await outcome(Xhr.get(address(), { timeout: 0.05, throwOnError: true }))).toBe("throws Timeout: 服务器响应超时");
  const life = new AbortController();
  const asked = Xhr.getJson(address(), { signal: life.signal });
  life.abort();
  await expect(asked).rejects.toBe(life.signal.reason);
});

test("a late refusal of an old token does not end the new login, and a refused guest is asked to log in", async () => {
  const held: ServerResponse[] = [];
  answer = (reply) => held.push(reply);
  const late = Xhr.getJson(address());
  await expect.poll(() => held.length).toBe(1);
  await Session.setValues({ uid: 8, token: "second" });
  for (const reply of held) say(200, "{}", ended)(reply);
  expect(await outcome(late)).toBe(over);
  expect([Session.token, needed]).toEqual(["second", 0]);

  answer = say(200, "{}", ended);
  await Promise.all([Xhr.getJson(address()), Xhr.getJson(address())]);
  expect([Session.isLogined, needed]).toEqual([false, 1]);
  await Xhr.getJson(address());
  expect(needed).toBe(2);
});

test.each([
  ["its own", "api.quorin.localhost", "[1]", ["first"]],
  ["another", "up.quorin.localhost", "gives Conn", []],
])("a request redirected to %s host is sent with the token, or not at all", async (_, host, outcomeThere, tokens) => {
  const isThere = ({ path }: (typeof sent)[number]) => path === "/there";
  answer = (reply) => {
    const last = sent.at(-1);
    const isLast = last && isThere(last);
    (isLast ? say(200, "[1]", last.token ? {} : ended) : say(302, "", { location: address("there", host) }))(reply);
  };
  expect(await outcome(Xhr.getJson(address()))).toBe(outcomeThere);
  expect(sent.filter(isThere).map(({ token }) => token)).toEqual(tokens);
  expect(Session.isLogined).toBe(true);
  sent.length = 0;
  expect(await outcome(Xhr.postJson(address(), {}))).toBe("gives HttpStatus");
  expect(sent).toHaveLength(1);
});

test("foreign hosts get no token, and their responses end no login", async () => {
  answer = say(200, "{}", ended);
  await Xhr.getJson(address("", "127.0.0.1"));
  await Xhr.getJson(address("", "quorin.localhost.example.localhost"));
  expect([Session.isLogined, needed]).toEqual([true, 0]);
  await Xhr.postJson(address("room/found?v=1"), { name: "a b&c", rid: 5 });
  expect(sent.map(({ token }) => token)).toEqual([undefined, undefined, "first"]);
  expect(sent[2]).toMatchObject({ path: expect.stringMatching(/^\/room\/found\?v=1&package=/), form: "name=a+b%26c&rid=5" });
});

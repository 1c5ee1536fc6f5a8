/*
 * Sends a test's requests straight into `httpApp`, with a signed query on every address, and
 * returns the JSON reply merged with the status from a response header. A test user pairs a new
 * account with a client that holds the token of its login.
 */
import { type Account, accounts } from "../world/accounts";
import { httpApp } from "./httpApp";
import { signatureOf } from "./signature";

const known = { _ipv: "0", _model: "A B", _platform: "android", _timestamp: "1700000000", package: "a.b" };
let index = 0;

function signature() {
  // The counter is shared by all clients, so even equal requests differ in their signed fields.
  const fields = { ...known, _index: `${++index}` };
  return new URLSearchParams({ ...fields, _sign: signatureOf(fields) }).toString();
}

/** A client for unit tests, without a network. Its requests are signed and carry the token of a login. */
export function createTestClient(token?: string) {
  return async (path: string, body?: BodyInit) => {
    const url = `http://api.quorin.localhost:8080/${path}${path.includes("?") ? "&" : "?"}${signature()}`;
    const headers: HeadersInit = token ? { "user-token": token } : {};
    // Any given body, even an empty string, makes this a POST.
    const response = await httpApp.request(url, body === undefined ? { headers } : { headers, method: "POST", body });
    // Without the header `status` is undefined.
    const status = JSON.parse(response.headers.get("user-status") ?? "{}").status;
    const reply = (await response.json()) as { success: boolean; msg: string; data: never };
    return { ...reply, status };
  };
}

export function createTestUser(facts: Partial<Account> = {}) {
  const me = accounts.create(facts);
  return { me, ask: createTestClient(accounts.login(me, `phone of ${me.uid}`)) };
}

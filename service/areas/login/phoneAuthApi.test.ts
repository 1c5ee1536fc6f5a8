import { expect, test } from "vitest";
import "./phoneAuthApi";
import { httpApp } from "../../server/httpApp";

test("the simulated operator only knows phones on this machine", async () => {
  const headers = { host: "api.quorin.localhost:8080" };
  const from = async (remoteAddress: string, method: string) => {
    const answer = await httpApp.request("/phoneauth?device=7", { method, headers }, { incoming: { socket: { remoteAddress } } });
    return [answer.status, /139\*{4}\d{4}/.test(await answer.text())];
  };
  expect([await from("127.0.0.1", "GET"), await from("192.168.0.7", "GET")]).toEqual([
    [200, true],
    [200, false],
  ]);
  expect([(await from("127.0.0.1", "POST"))[0], (await from("192.168.0.7", "POST"))[0]]).toEqual([200, 403]);
});

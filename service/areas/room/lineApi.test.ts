import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { decode } from "@msgpack/msgpack";
import { expect, test, vi } from "vitest";
import { WebSocket } from "ws";
import { acceptSockets } from "../../server/sockets";
import { accounts } from "../../world/accounts";
import { rooms } from "./rooms";
import "./lineApi";

test("invalid messages of a visitor neither close his connection nor cause an error, and are sent to nobody", async () => {
  const noted = vi.spyOn(console, "error");
  const server = createServer();
  acceptSockets(server, "room");
  await once(server.listen(0), "listening");
  const phone = new WebSocket(`ws://127.0.0.1:${(server.address() as AddressInfo).port}/`);
  await once(phone, "open");
  const heard: unknown[] = [];
  phone.on("message", (frame: Buffer) => heard.push((decode(frame) as { i?: number }).i));

  const me = accounts.create();
  const room = rooms.create(accounts.create(), {});
  const odd = { toString: 1, valueOf: 1 };
  const deep = JSON.parse(`${"[".repeat(15)}${"]".repeat(15)}`);
  const forged = { emote: "coin_new_1", emote_data: [7] };
  const asked = [
    { op: "joinChannel", data: { rid: odd, token: odd } },
    { op: "joinChannel", data: { rid: room.config.rid, token: accounts.login(me, "phone") } },
    { op: odd, data: odd },
    { op: "toString" },
    ...[odd, deep, [odd], null].map((content) => ({ op: "sendMessage", data: { content } })),
    ...["{", "null", { odd }, { deep }, `{"toString":1}`, { emote: odd }, forged].map((extra) => ({
      op: "sendMessage",
      data: { content: "在", extra },
    })),
    { op: "sendImage", data: { extra: "{" } },
    { op: "getHistoryMessages", data: odd },
  ];
  for (const [i, words] of asked.entries()) phone.send(JSON.stringify({ ...words, index: i }));
  await expect.poll(() => heard.filter((i) => i !== undefined).length).toBe(asked.length);
  expect([phone.readyState, noted.mock.calls]).toEqual([WebSocket.OPEN, []]);
  const written = room.lines.filter(({ user }) => user?.id === `${me.uid}`);
  expect(written.map(({ content, extra }) => [content, Object.hasOwn(extra, "toString")])).toEqual([
    ...Array(6).fill(["在", false]),
    ["硬币", false], // an emote has a fixed text, or else the sender could pass hints in a game
  ]);
  expect(written.at(-2)?.extra).not.toHaveProperty("emote");
  expect(written.at(-1)?.extra).toMatchObject({ emote: "coin_new", emote_data: [expect.toBeOneOf([0, 1])] }); // drawn at random
  phone.terminate();
  server.close();
});

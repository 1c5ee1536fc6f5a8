/*
 * Runs the room service inside this process and its visitors in a child process, so that the
 * processor time read here leaves out the work of the clients. For each room size it measures the
 * entering of the crowd, then lines of chat, then refreshes of the room. These steps run strictly
 * one after another, because they all read the same counter of the whole process.
 */
import { spawn } from "node:child_process";
import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { changeRoom } from "../service/areas/room/changeRoom";
import { sayInRoom } from "../service/areas/room/chat";
import { rooms } from "../service/areas/room/rooms";
import { acceptSockets } from "../service/server/sockets";
import { accounts } from "../service/world/accounts";
import type { Figure } from "./figure";
import "../service/areas/room/lineApi";

/** The clients, in a process of their own: fifty at a time enter the room, and they read everything they receive. */
const phones = `
const { WebSocket } = require("ws");
const enter = (url, rid, token) => new Promise((done, fail) => {
  const socket = new WebSocket(url);
  socket.on("error", fail);
  socket.on("open", () => socket.send(JSON.stringify({ op: "joinChannel", index: 1, data: { rid, token } })));
  socket.once("message", done);
});
process.on("message", async ({ url, rid, tokens }) => {
  while (tokens.length) await Promise.all(tokens.splice(0, 50).map((token) => enter(url, rid, token)));
  process.send("all are here");
});`;

/** The processor time that the service needs for an action, in milliseconds. */
async function work(act: () => unknown) {
  // The counter is in microseconds and covers everything that the process does meanwhile, not just
  // the action: 30,000 of user and 10,000 of system time give 40 ms.
  const before = process.cpuUsage();
  await act();
  const { user, system } = process.cpuUsage(before);
  return (user + system) / 1000;
}

/** The processor time of a single action when `pace` of them happen each second. */
async function each(pace: number, act: () => unknown) {
  // Three seconds of actions: 90 at a pace of 30. Work that an action leaves for later, such as
  // writing to sockets, falls into the pauses and is still counted. The cost of the timers is
  // included too.
  const count = 3 * pace;
  const all = await work(async () => {
    for (let round = 0; round < count; round++) {
      act();
      await new Promise((done) => setTimeout(done, 1000 / pace));
    }
  });
  return all / count;
}

/** What a room with very many visitors costs the service. */
export default async (): Promise<Figure[]> => {
  // Port 0 lets the system pick a free one, which is read from the server below.
  const server = createServer().listen(0);
  await once(server, "listening");
  acceptSockets(server, "room");
  const url = `ws://127.0.0.1:${(server.address() as AddressInfo).port}/`;

  const visit = async (size: number) => {
    const room = rooms.create(accounts.create({ name: "阿柚" }));
    // Accounts and tokens are made before the measurement starts, so that only the entering
    // counts.
    const tokens = Array.from({ length: size }, (_, index) => accounts.login(accounts.create({ name: `客人${index}` }), ""));
    const crowd = spawn(process.execPath, ["-e", phones], { stdio: ["ignore", "inherit", "inherit", "ipc"] });
    const filling = await work(async () => {
      crowd.send({ url, rid: room.config.rid, tokens });
      // The child answers once each of its clients has received a first message.
      await once(crowd, "message");
    });
    const line = await each(30, () => sayInRoom(room, "今晚的月亮真好看", {}, room.owner));
    // The change itself is empty, so this is the cost of what the service does around any change.
    const refresh = await each(5, () => changeRoom(room, () => {}));
    crowd.kill();
    return { filling, line, refresh };
  };

  const thousand = await visit(1000);
  const five = await visit(5000);
  server.close();
  return [
    { name: "1,000 people come in", value: thousand.filling, unit: "ms", limit: 1500 },
    { name: "5,000 people come in", value: five.filling, unit: "ms", limit: 7500 },
    { name: "a line to 1,000 people, 30 a second", value: thousand.line, unit: "ms", limit: 5 },
    { name: "a line to 5,000 people, 30 a second", value: five.line, unit: "ms", limit: 25 },
    { name: "a change shown to 1,000 people, 5 a second", value: thousand.refresh, unit: "ms", limit: 25 },
  ];
};

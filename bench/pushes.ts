/*
 * Measures how long the service's event loop is blocked by pushes to many open sockets, and by a
 * search for players. The service's modules run in this process, and the clients in a child
 * process, so that their work does not enter the processor time. The parent sends the child its
 * addresses and waits for its answer before anything is measured, because a push needs an open
 * socket.
 */
import { spawn } from "node:child_process";
import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { matchmaking } from "../service/areas/premade/matchmaking";
import { appSockets } from "../service/server/clientSockets";
import { acceptSockets } from "../service/server/sockets";
import { accounts } from "../service/world/accounts";
import type { Figure } from "./figure";

const apps = 2000;
const players = 200;

/** The clients, in a process of their own. */
const phones = `
const { WebSocket } = require("ws");
const open = (url) => new Promise((done, fail) => new WebSocket(url).on("error", fail).on("open", done));
process.on("message", async (urls) => {
  while (urls.length) await Promise.all(urls.splice(0, 50).map(open));
  process.send("all are open");
});`;

/** The longest uninterrupted work of the service, in milliseconds of processor time. Meanwhile it sends no responses. */
async function silence(act: () => unknown) {
  // `cpuUsage` counts in microseconds, and for the whole process.
  const work = () => {
    const { user, system } = process.cpuUsage();
    return (user + system) / 1000;
  };
  let last = work();
  let longest = 0;
  // The timer can only run when the event loop is free, so the processor time between two looks is
  // roughly one uninterrupted piece of work. A loop that computes for 300 ms delays the next look,
  // which then finds about 300.
  const look = () => {
    const now = work();
    longest = Math.max(longest, now - last);
    last = now;
  };
  const looking = setInterval(look, 1);
  await act();
  // An action without any waiting ends before the timer could fire even once. Without this last
  // look its work would be missed.
  look();
  clearInterval(looking);
  return longest;
}

/** What pushes cost the service while many users have the app open. */
export default async (): Promise<Figure[]> => {
  // Port 0 lets the system choose a free port, which is known only once the server is listening.
  const server = createServer().listen(0);
  await once(server, "listening");
  acceptSockets(server, "app");
  const address = `ws://127.0.0.1:${(server.address() as AddressInfo).port}/`;
  const people = Array.from({ length: apps }, () => accounts.create());
  // The fourth channel, "ipc", is what makes `send` and the "message" event work between the
  // processes.
  const crowd = spawn(process.execPath, ["-e", phones], { stdio: ["ignore", "inherit", "inherit", "ipc"] });
  crowd.send(people.map((who) => `${address}?token=${accounts.login(who, "")}`));
  // The clients connect in groups of 50, so this answer comes after 40 groups.
  await once(crowd, "message");

  const each = await silence(() => {
    for (const { uid } of people) appSockets.push(uid, "on.Receive.Bag", {});
  });
  const looking = await silence(async () => {
    // Two areas and five preferences make ten combinations, with 20 of the 200 players in each.
    for (const [index, who] of people.slice(0, players).entries())
      matchmaking.start(who, "king", { areas: [`${20 + (index % 2)}`], preferences: [`${index % 5}`] });
    // Waits until each client has received the number of players, and then a room.
    await new Promise((done) => setTimeout(done, 4000));
  });
  const found = people.filter(({ uid }) => matchmaking.of(uid)?.room).length;
  crowd.kill();
  server.close();
  // At least 100 of the 200 must have a room, or the low figure of an idle search could pass for a
  // good one.
  if (found < players / 2) throw new Error("They did not find each other: this measures no search");
  return [
    { name: "a push to each of 2,000 open apps", value: each, unit: "ms", limit: 400 },
    { name: "nobody is answered, while 200 look for players", value: looking, unit: "ms", limit: 400 },
  ];
};

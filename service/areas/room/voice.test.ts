import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { expect, test } from "vitest";
import { WebSocket } from "ws";
import type { VoiceNotice } from "../../../wire/voice";
import "./voice";
import { acceptSockets } from "../../server/sockets";
import { accounts } from "../../world/accounts";
import { rooms } from "./rooms";
import { enter } from "./visits";

test("the voices of a room tell nobody who is there unseen", async () => {
  const server = createServer();
  acceptSockets(server, "api");
  await once(server.listen(0), "listening");
  const [ann, ghost, ben] = [accounts.create(), accounts.create(), accounts.create()];
  const room = rooms.create(ann);
  room.hidden.add(ghost.uid);

  const sockets: WebSocket[] = [];
  /** Comes in, and gives all that his phone is told of others. */
  const join = async (who: typeof ann) => {
    const { voiceToken: token } = enter(room, who);
    const socket = new WebSocket(`ws://127.0.0.1:${(server.address() as AddressInfo).port}/voice`);
    sockets.push(socket);
    await once(socket, "open");
    socket.send(JSON.stringify({ join: { token, channel: `${room.config.rid}`, uid: who.uid, role: 2 } }));
    const known: number[] = [];
    await new Promise<void>((isIn) =>
      socket.on("message", (text) => {
        const { offer, others = [], userJoined }: VoiceNotice = JSON.parse(`${text}`);
        known.push(...others, ...(userJoined ? [userJoined] : []));
        if (offer) isIn();
      }),
    );
    return known;
  };
  const told = [await join(ann), await join(ghost), await join(ben)];
  await expect.poll(() => told).toEqual([[ben.uid], [ann.uid, ben.uid], [ann.uid]]);
  for (const socket of sockets) socket.terminate();
  server.close();
});

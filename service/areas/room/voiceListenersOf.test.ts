import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { expect, test } from "vitest";
import { RTCPeerConnection } from "werift";
import { WebSocket } from "ws";
import type { VoiceNotice } from "../../../wire/voice";
import "./voiceListenersOf";
import { acceptSockets } from "../../server/sockets";
import { accounts } from "../../world/accounts";
import { rooms } from "./rooms";
import { enterRoom } from "./visits";

/** Answers a voice offer as a phone would. */
async function answerTo(sdp: string) {
  const peer = new RTCPeerConnection({ iceServers: [], iceUseIpv6: false, iceAdditionalHostAddresses: ["127.0.0.1"] });
  await peer.setRemoteDescription({ type: "offer", sdp });
  await peer.setLocalDescription(await peer.createAnswer());
  return { peer, answer: peer.localDescription?.sdp };
}

test("a voice channel lists all its users, except hidden ones and those without a sound connection", async () => {
  const server = createServer();
  acceptSockets(server, "api");
  await once(server.listen(0), "listening");
  const [ann, ghost, walled, ben] = [accounts.create(), accounts.create(), accounts.create(), accounts.create()];
  const room = rooms.create(ann);
  room.hidden.add(ghost.uid);

  const ends: (() => unknown)[] = [() => server.close()];
  /** Lets a user join the voice channel, and returns all users that his phone is told of. */
  const join = async (who: typeof ann) => {
    const { voiceToken: token } = enterRoom(room, who);
    const socket = new WebSocket(`ws://127.0.0.1:${(server.address() as AddressInfo).port}/voice`);
    ends.push(() => socket.terminate());
    await once(socket, "open");
    socket.send(JSON.stringify({ join: { token, channel: `${room.config.rid}`, uid: who.uid, role: 2 } }));
    const known: number[] = [];
    await new Promise<void>((isIn) =>
      socket.on("message", async (text) => {
        const { offer, others, userJoined }: VoiceNotice = JSON.parse(`${text}`);
        known.push(...(others ?? []), ...(userJoined ? [userJoined] : []));
        if (others || who === walled) isIn();
        if (!offer || who === walled) return;
        const { peer, answer } = await answerTo(offer);
        ends.push(() => peer.close());
        socket.send(JSON.stringify({ answer }));
      }),
    );
    return known;
  };
  const told = [await join(ann), await join(ghost), await join(walled), await join(ben)];
  await expect.poll(() => told).toEqual([[ben.uid], [ann.uid, ben.uid], [], [ann.uid]]);
  for (const end of ends) end();
});

/*
 * Plays a game over real sockets and checks how long a player whose page has closed may stay away.
 * Both players go through the lobby to the board, then the test closes the page and moves the
 * shifted clock past one deadline after another.
 */
import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { expect, test, vi } from "vitest";
import { WebSocket } from "ws";
import { appSockets } from "../../server/clientSockets";
import { acceptSockets } from "../../server/sockets";
import { accounts, logIn as logInto } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
import { duelKey } from "./duels";
import { enterLobby, markDuelPlayerReady, openLobby } from "./lobby";
import { isAtBoard } from "./tables";

async function listen(port: "api" | "app") {
  // `unref` keeps an open server from holding the process alive, and port 0 below lets the system
  // choose a free one.
  const server = createServer().unref();
  acceptSockets(server, port);
  await once(server.listen(0), "listening");
  return `ws://127.0.0.1:${(server.address() as AddressInfo).port}`;
}

test.each([
  ["closes the game but not the app loses at once", 1, 0],
  ["reloads the whole app has time to return to the game", 3, 20_000],
])("a player who %s", async (_, readyState, patience) => {
  const [board, app] = await Promise.all([listen("api"), listen("app")]);
  const account = accounts.create();
  const players = [account.uid, accounts.create().uid] as [number, number];
  const [ann] = players;
  const duel = openLobby({ gid: "4", players, isInvite: false });
  for (const uid of players) enterLobby(duel, uid);
  for (const uid of players) markDuelPlayerReady(uid);
  const page = new WebSocket(`${board}/duel`);
  await once(page, "open");
  page.send(JSON.stringify({ uid: ann, token: duelKey(duel, "board", ann) }));
  await vi.waitUntil(() => isAtBoard(duel, ann));

  // Pretends that the app's connection is open (1) or closed (3), which decides the time left
  // after the page closes.
  vi.spyOn(appSockets, "of").mockReturnValue([{ socket: { readyState, OPEN: 1 }, send() {} }] as never);
  page.close();
  await vi.waitUntil(() => !isAtBoard(duel, ann));
  // Passes the 2-second `moment`. With the app open the loss follows at once, otherwise 18 more
  // seconds are given.
  shiftClock(2500);
  const goesOn = async () => {
    // Gives due timers real time to run, so that a loss that came too early would show.
    await new Promise((done) => setTimeout(done, 50));
    expect(duel.phase).toBe("board");
  };
  if (patience) {
    await goesOn();
    shiftClock(patience / 2);
    await goesOn();
    const line = new WebSocket(`${app}/?token=${logInto(account, "phone").game_login_token}`);
    await once(line, "open");
    // Now 22.5 seconds have passed, more than the first deadline of 20.5. The game goes on only
    // because the new app connection started another 20 seconds.
    shiftClock(patience / 2);
    await goesOn();
    line.close();
    shiftClock(patience / 2);
  }
  await vi.waitFor(() => expect([duel.phase, duel.outcome, duel.why]).toEqual(["over", 1, "left"]));
});
